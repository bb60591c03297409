import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IconComponent } from '../icon/icon.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** The header of a modal. Only emits `closeEvent`: the modal dismisses itself, with its result. */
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
  /** Shows a back icon if this contains "back" or "arrow", otherwise a close icon. */
  @Input() iconName = 'close-outline';
  /** Shows the button that switches between one and several wish lists. */
  @Input() isWish = false;
  /** Whether several wish lists can be chosen. */
  @Input() isMultiple = false;
  @Output() readonly closeEvent = new EventEmitter<void>();
  @Output() readonly switchingEvent = new EventEmitter<boolean>();

  get isBack(): boolean {
    return /back|arrow/.test(this.iconName ?? '');
  }

  /** Switches between one and several wish lists, and emits the new mode. */
  switchMode(): void {
    this.isMultiple = !this.isMultiple;
    this.switchingEvent.emit(this.isMultiple);
  }
}
