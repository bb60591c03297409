import {
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  inject,
  Input,
  OnChanges,
  Output,
  SimpleChanges,
} from '@angular/core';
import { plainText } from '../../../core/html';
import { CartLine } from '../../../core/records/cart';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PriceComponent } from '../../../shared/price/price.component';
import { discountText } from '../../catalogue/shared/product-facts';
import { PromotionClockComponent } from '../../catalogue/shared/purchase/promotion-clock.component';
import { QuantityComponent } from '../../catalogue/shared/quantity.component';
import { CartQuantities } from '../cart-quantities.service';
import { describeLine, LineFacts } from './line-facts';

/** What the customer can do with a line. The last four actions open explanations. */
export type LineAction =
  'check' | 'delete' | 'heart' | 'open' | 'repack' | 'similar' | 'restriction' | 'onTime' | 'noDiscount' | 'help';

export interface CommonLineData {
  /** Factor for the prices of a big order, such as 0.95. */
  bigOrderDiscount?: number | null;
  /** Text about quantities above the stock. */
  overStockTip?: string;
  /** Days until more is in stock. */
  overStockDays?: number;
}

@Component({
  selector: 'app-cart-line',
  imports: [AppSharedModule, LazyImageDirective, PriceComponent, PromotionClockComponent, QuantityComponent],
  templateUrl: './cart-line.component.html',
  styleUrls: ['../../catalogue/shared/line-view.css', './cart-line.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', '[attr.aria-label]': 'name', '[class.gone]': 'line.cartDisabled' },
})
export class CartLineComponent implements OnChanges {
  @Input({ required: true }) line!: CartLine;
  @Input() checked = false;
  /** Whether only some carriers transport the product. */
  @Input() restricted = false;
  @Input() commonLineData: CommonLineData = {};
  @Output() readonly act = new EventEmitter<LineAction>();

  facts!: LineFacts;
  name = '';
  /** The displayed quantity, which the server may not have confirmed yet. */
  qty = 0;

  readonly session = ClientInfo.instance;
  readonly discountText = discountText;
  private readonly quantities = inject(CartQuantities);

  /** Updates what the row shows: quantity, name, and facts such as the price. */
  ngOnChanges({ line, commonLineData }: SimpleChanges<CartLineComponent>): void {
    if (line) {
      this.qty = this.quantities.displayedQty(this.line);
      this.name = plainText(this.line.base.name);
    }
    if (line || commonLineData) this.facts = describeLine(this.line, this.commonLineData.bigOrderDiscount);
  }

  /** Shows the new quantity at once, and sends it to the server a little later. */
  changeQty(qty: number): void {
    if (qty === this.qty) return;
    this.qty = qty;
    this.quantities.requestQty(this.line, qty);
  }
}
