import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { plainText } from '../../../core/html';
import { Currency } from '../../../core/records/session';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PriceComponent } from '../../../shared/price/price.component';
import { GoodsFacts } from './goods-facts';

/** Row for an ordered product, a missing product or a replacement, with projected buttons. */
@Component({
  selector: 'app-goods-row',
  imports: [AppSharedModule, LazyImageDirective, PriceComponent],
  template: `
    <div class="seen">
      <span class="zv-pic"><img [data-original]="facts.image" alt="" /></span>
      <span class="no">{{ rowNumber }}.</span>
    </div>
    <div class="about">
      <p class="name" [innerHTML]="facts.name | keepHtml"></p>
      <p class="price">
        <zv-price [amount]="facts.price" [oldAmount]="facts.old" [currency]="currency" />
        @if (facts.discount) {
          <span class="zv-off">{{ facts.discount }}</span>
        }
      </p>
      <p class="zv-note zv-between">
        <span>{{ 'Code' | zvlabel }} {{ facts.code }}</span>
        <span>{{ (hasWeight ? 'Pkg Size' : 'Unit') | zvlabel }} {{ facts.size }}</span>
      </p>
      @if (hasWeight) {
        <p class="zv-note last">
          <span>{{ 'Shipping Weight' | zvlabel }} {{ facts.weight | weight }}</span>
          @if (sum) {
            <b>{{ sum }}</b>
          }
        </p>
      }
      @if (facts.labels.length) {
        <p>
          @for (label of facts.labels; track label) {
            <span class="zv-mark">{{ label | zvtranslate }}</span>
          }
        </p>
      }
      <ng-content />
    </div>
    <ng-content select="[acts]" />
  `,
  styleUrl: './goods-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', '[attr.aria-label]': 'name' },
})
export class GoodsRowComponent {
  @Input({ required: true }) facts!: GoodsFacts;
  @Input({ required: true }) rowNumber!: number;
  @Input() currency?: Currency;
  /** Price of all packages. */
  @Input() sum?: string;
  /** Whether the weight and `sum` are shown. */
  @Input() hasWeight = true;

  get name(): string {
    return plainText(this.facts.name);
  }
}
