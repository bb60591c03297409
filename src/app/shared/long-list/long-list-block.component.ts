import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Input, TemplateRef } from '@angular/core';

/**
 * Some rows of a long list. What changes in one block costs the browser nothing in the others. They stay drawn: such rows are
 * cheaper to keep than to skip and to show again, which takes time just when the page scrolls.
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
