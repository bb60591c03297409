import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Input, TemplateRef } from '@angular/core';

/**
 * Some rows of a long list, laid out separately. Doesn't use `content-visibility`, since simple rows are cheaper to keep than
 * to render again while the page scrolls.
 */
@Component({
  selector: '[zvBlock]',
  imports: [NgTemplateOutlet],
  template: `
    @for (row of rows; track $index) {
      <ng-container [ngTemplateOutlet]="rowTemplate" [ngTemplateOutletContext]="{ $implicit: row }" />
    }
  `,
  styles: `
    :host {
      contain: layout paint style;
    }
    :host(tbody) {
      display: block;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LongListBlockComponent<T> {
  @Input({ required: true }) rows!: readonly T[];
  @Input({ required: true }) rowTemplate!: TemplateRef<{ $implicit: T }>;
}
