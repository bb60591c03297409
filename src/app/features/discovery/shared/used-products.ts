import { inject } from '@angular/core';
import { ModalController } from '../../../core/overlay-controllers';
import { InspirationProduct } from '../../../core/records/discovery';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { BatchAddToCart, WantedProduct } from '../../../shared/cart/batch-add-to-cart';
import { isRenderable } from '../../../shared/product-cards';
import { RowSelection } from '../../../shared/ticks/row-selection';

/** What is different about the goods of projects and of videos. */
interface UseRules {
  /** What the shop says nothing of. */
  isForSaleByDefault: boolean;
  /** The shop says which are ticked at first; else all are. */
  usesServerSelection: boolean;
  /** Over the picture: the free mark, and the way to similar things. */
  hasMarks: boolean;
}

export const USED_PRODUCT_RULES = {
  project: { isForSaleByDefault: false, usesServerSelection: false, hasMarks: true },
  video: { isForSaleByDefault: true, usesServerSelection: true, hasMarks: false },
} satisfies Record<string, UseRules>;

/** A product with as many packages as the customer wants. */
export interface UsedProduct extends InspirationProduct {
  qty: number;
}

/**
 * The goods that a project or a video uses, as a shopping list: the customer takes out what she has and says how much she
 * wants. It is made where a class has its fields.
 */
export class UsedProducts {
  rows: UsedProduct[] = [];
  readonly selection = new RowSelection<UsedProduct>(this, ({ base }) => base.display ?? this.rules.isForSaleByDefault);

  private readonly modalCtrl = inject(ModalController);
  private readonly batch = new BatchAddToCart();

  constructor(readonly rules: UseRules) {}

  get selectedProducts(): WantedProduct[] {
    return this.selection.selectedRows.map((product) => ({ product, qty: product.qty || 1 }));
  }

  /**
   * All of a new list is wanted. When the same one comes with other prices, or after a look at a product, the customer's choice
   * stays.
   */
  setProducts(products: InspirationProduct[] = []): void {
    const known = new Map(this.rows.map((row) => [row.base.id, row]));
    const { selection: ticks } = this;
    this.rows = products.filter(isRenderable).map((product) => ({
      ...product,
      qty: known.get(product.base.id)?.qty ?? (Number(product.qty) || 1),
    }));
    for (const row of this.rows) {
      const before = known.get(row.base.id);
      const isWanted = before ? ticks.isSelected(before) : !this.rules.usesServerSelection || row.checked !== false;
      if (isWanted && ticks.isSelectable(row)) ticks.toggle(row);
    }
  }

  /** Whoever signs in first looks at the list again before she buys. */
  addToCart(): void {
    if (ClientInfo.instance.isLogin()) this.batch.add(this.selectedProducts);
    else void openSignIn(this.modalCtrl, {});
  }
}
