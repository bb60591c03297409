import { Component, EventEmitter, Input, Output } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';

/** Button "Show More" or "Show Less" below a list. */
@Component({
  selector: 'app-fold-button',
  imports: [AppSharedModule],
  template: `
    <button type="button" class="zv-link" [attr.aria-expanded]="!folded" (click)="foldedChange.emit(!folded)">
      {{ (folded ? 'Show More' : 'Show Less') | zvtranslate }}
      <zv-icon class="s" [name]="folded ? 'chevron-down' : 'chevron-up'" />
    </button>
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--zv-1);
      width: 100%;
      min-height: var(--zv-touch);
      font: var(--zv-small);
      font-weight: 600;
    }
  `,
})
export class FoldButtonComponent {
  @Input({ required: true }) folded!: boolean;
  @Output() readonly foldedChange = new EventEmitter<boolean>();
}
