import { Directive, inject, Input, TemplateRef } from '@angular/core';

/**
 * What a list's rows show of their own. `notes` stand under the product's texts, `rail` in place of the buttons at the right;
 * `other` draws a row that holds no product:
 *
 *     <ng-template [rowOf]="pager" part="notes" let-entry>{{ entry.lastPurchaseDate | zvdate }}</ng-template>
 */
@Directive({ selector: 'ng-template[rowOf]' })
export class RowPartDirective<T> {
  /** Tells the template what a row is. */
  @Input({ required: true }) rowOf!: { rows: T[] };
  @Input({ required: true }) part!: 'notes' | 'rail' | 'other';

  readonly template = inject<TemplateRef<{ $implicit: T }>>(TemplateRef);

  static ngTemplateContextGuard<T>(_part: RowPartDirective<T>, _context: unknown): _context is { $implicit: T } {
    return true;
  }
}
