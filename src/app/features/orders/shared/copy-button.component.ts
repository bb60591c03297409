import { ChangeDetectionStrategy, Component, inject, Input } from '@angular/core';
import { ToastHelper } from '../../../core/toast-helper';
import { copyText } from '../../../platform/clipboard';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

@Component({
  selector: 'app-copy-button',
  imports: [ZvTranslatePipe],
  template: ` <button type="button" class="zv-link zv-reach" (click)="copy()">{{ 'Copy' | zvtranslate }}</button> `,
  styles: `
    button {
      font: var(--zv-small);
      font-weight: 600;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CopyButtonComponent {
  @Input({ required: true }) text!: string | number;

  private readonly toasts = inject(ToastHelper);

  /** Copies `text`, and confirms that with a toast. */
  copy(): void {
    copyText(String(this.text)).then(
      () => this.toasts.show('Copy succeeded'),
      // no message: the customer can read the text beside the button
      () => undefined,
    );
  }
}
