import { Component, EventEmitter, Input, Output } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';
import { ChosenCategory } from '../../catalogue/shared/category-filter/cat-filter.component';
import { Bill } from './bill';

/** Shows the order number, the amount paid, the value of the missing goods, and the chosen category. */
@Component({
  selector: 'app-order-head',
  imports: [AppSharedModule],
  template: `
    <section class="zv-part">
      <div class="zv-top">
        <h2 class="zv-between">
          <span>{{ title | zvtranslate }}</span>&ngsp;<span>{{ orderId }}</span>
        </h2>
      </div>
      <dl class="zv-sum">
        <div>
          <dt>{{ 'Total Paid' | zvlabel }}</dt>
          <dd>{{ bill.paid }}</dd>
        </div>
        <div>
          <dt>{{ 'Short-of-Stock Sum' | zvlabel }}</dt>
          <dd>{{ bill.missingAmount }}</dd>
        </div>
      </dl>
    </section>
    <section class="zv-part items">
      <div class="zv-top">
        <h2>{{ 'Order Items- Preview' | zvtranslate }}</h2>
      </div>
      <button type="button" (click)="categoryTapped.emit()">
        <span>{{ 'Categories' | zvlabel }}</span>
        {{ category.name ?? ('All Categories' | zvtranslate) }}
        <zv-icon class="xs" name="caret-down" />
      </button>
      <p>
        <ng-content />
        <span>
          {{ 'Subtotal' | zvlabel }} <b>{{ subtotal }}</b>
        </span>
      </p>
    </section>
  `,
  styles: `
    .items {
      margin-bottom: 1px;
      padding-bottom: var(--zv-2);
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    h2 {
      color: var(--zv-ink);
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--zv-2);
      width: 100%;
      min-height: var(--zv-touch);
      border-top: 1px solid var(--zv-line);
      font-weight: 500;
      text-align: left;
      color: var(--zv-ink);
    }
    button span {
      font-weight: 400;
      color: var(--zv-ink-2);
    }
    p {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 0 var(--zv-3);
    }
    b {
      font-weight: 600;
      font-variant-numeric: tabular-nums;
      color: var(--zv-ink);
    }
  `,
})
export class OrderHeadComponent {
  @Input({ required: true }) title!: string;
  @Input({ required: true }) orderId!: string;
  @Input({ required: true }) bill!: Bill;
  @Input({ required: true }) category!: ChosenCategory;
  @Input({ required: true }) subtotal!: string;
  @Output() readonly categoryTapped = new EventEmitter<void>();
}
