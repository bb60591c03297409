import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** The title bar of modal pages. It closes nothing itself: the page does, with what it has to say. */
@Component({
  selector: 'zv-modal-head',
  host: { class: 'zv-bar' },
  imports: [IconComponent, ZvTranslatePipe],
  template: `
    <button
      type="button"
      class="zv-tap"
      [attr.aria-label]="(isBack ? 'Back' : 'close') | zvtranslate"
      (click)="closeEvent.emit()"
    >
      <zv-icon [name]="isBack ? 'chevron-back' : 'close-outline'" />
    </button>
    <h1 [class.left]="isBack"><ng-content /></h1>
    @if (isWish) {
      <button type="button" class="switch" (click)="switchMode()">
        {{ (isMultiple ? 'Multiple Choice' : 'Back') | zvtranslate }}
      </button>
    } @else {
      <span class="zv-tap"></span>
    }
  `,
  styleUrl: './modal-head.component.css',
})
export class ModalHeadComponent {
  /** Chooses between a close and a back icon, and is not the name of either. */
  @Input() iconName = 'close-outline';
  /** Shows the switch between one and several wish lists. */
  @Input() isWish = false;
  @Input() isMultiple = false;
  @Output() readonly closeEvent = new EventEmitter<void>();
  @Output() readonly switchingEvent = new EventEmitter<boolean>();

  get isBack(): boolean {
    return /back|arrow/.test(this.iconName ?? '');
  }

  switchMode(): void {
    this.isMultiple = !this.isMultiple;
    this.switchingEvent.emit(this.isMultiple);
  }
}
