import { inject } from '@angular/core';
import { ModalController } from '../../../core/overlay-controllers';
import { InspirationProduct } from '../../../core/records/discovery';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { BatchAddToCart, WantedProduct } from '../../../shared/cart/batch-add-to-cart';
import { isRenderableOrUnsold } from '../../../shared/product-cards';
import { RowSelection } from '../../../shared/ticks/row-selection';

/** Differences between projects and videos. */
interface SupplyRules {
  /** Whether products are for sale if the server doesn't say. */
  isForSaleByDefault: boolean;
  /** Whether the server can exclude products from the initial selection. */
  usesServerSelection: boolean;
  hasFindSimilar: boolean;
}

export const SUPPLY_RULES = {
  project: { isForSaleByDefault: false, usesServerSelection: false, hasFindSimilar: true },
  video: { isForSaleByDefault: true, usesServerSelection: true, hasFindSimilar: false },
} satisfies Record<string, SupplyRules>;

/** A product that a project or a video uses, with the number of packages to buy. */
export interface Supply extends InspirationProduct {
  qty: number;
}

/** Products that a project or video uses, with selection and quantities. Create it in a field initializer. */
export class SupplyList {
  rows: Supply[] = [];
  readonly selection = new RowSelection<Supply>(this, ({ base }) => base.display ?? this.rules.isForSaleByDefault);

  private readonly modalCtrl = inject(ModalController);
  private readonly batchAddToCart = new BatchAddToCart();

  constructor(readonly rules: SupplyRules) {}

  get selectedSupplies(): WantedProduct[] {
    return this.selection.selectedRows.map((product) => ({ product, qty: product.qty || 1 }));
  }

  /**
   * Replaces the products, but keeps the customer's selection and quantities. Selects new products that are for sale. For a
   * video, the server can leave some deselected.
   */
  setProducts(products: InspirationProduct[] = []): void {
    const oldRows = new Map(this.rows.map((row) => [row.base.id, row]));
    const { selection } = this;
    this.rows = products.filter(isRenderableOrUnsold).map((product) => ({
      ...product,
      qty: oldRows.get(product.base.id)?.qty ?? (Number(product.qty) || 1),
    }));
    for (const row of this.rows) {
      const oldRow = oldRows.get(row.base.id);
      const shouldSelect = oldRow
        ? selection.isSelected(oldRow)
        : !this.rules.usesServerSelection || row.checked !== false;
      if (shouldSelect && selection.isSelectable(row)) selection.toggle(row);
    }
  }

  /**
   * Adds the selected products to the cart, and shows the result. Visitors only get the login, so that they can check the
   * list afterwards.
   */
  addToCart(): void {
    if (ClientInfo.instance.isLogin()) this.batchAddToCart.add(this.selectedSupplies);
    else void openSignIn(this.modalCtrl, {});
  }
}
