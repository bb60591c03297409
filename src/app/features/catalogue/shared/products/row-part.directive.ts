import { Directive, inject, Input, TemplateRef } from '@angular/core';

/**
 * Template for a part of each row of <app-products>. `notes` appears below the texts of the product, `rail` replaces the
 * buttons, and `other` renders rows without a product:
 *
 *     <ng-template [rowOf]="pager" part="notes" let-entry>{{ entry.lastPurchaseDate | zvdate }}</ng-template>
 */
@Directive({ selector: 'ng-template[rowOf]' })
export class RowPartDirective<T> {
  /** Only used for the type of the template variable. */
  @Input({ required: true }) rowOf!: { rows: T[] };
  @Input({ required: true }) part!: 'notes' | 'rail' | 'other';

  readonly template = inject<TemplateRef<{ $implicit: T }>>(TemplateRef);

  static ngTemplateContextGuard<T>(_part: RowPartDirective<T>, _context: unknown): _context is { $implicit: T } {
    return true;
  }
}
