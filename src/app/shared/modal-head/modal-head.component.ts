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
  /** Whether to show the button that switches to multiple choice and back. */
  @Input() isWish = false;
  /** Despite its name, false during multiple choice. If true, the button offers it. */
  @Input() isMultiple = false;
  @Output() readonly closeEvent = new EventEmitter<void>();
  @Output() readonly switchingEvent = new EventEmitter<boolean>();

  get isBack(): boolean {
    return /back|arrow/.test(this.iconName ?? '');
  }

  /** Switches between single and multiple choice, and emits the new `isMultiple`. */
  switchMode(): void {
    this.isMultiple = !this.isMultiple;
    this.switchingEvent.emit(this.isMultiple);
  }
}
