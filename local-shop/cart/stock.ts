import { DealKind } from '../catalogue/deal';
import type { Product } from '../catalogue/product';

const MAX_LINE_QTY = 9999;

/** Packages in stock of each product: the number from the catalogue until `set` changes it. */
export class Stock {
  private readonly changed = new Map<number, number>();

  of({ id, stock }: Product): number {
    return this.changed.get(id) ?? stock;
  }

  set({ id }: Pick<Product, 'id'>, packages: number): void {
    this.changed.set(id, packages);
  }

  /**
   * Returns the largest quantity of a product in one cart. The stock only matters for products that are not reordered.
   */
  maxQtyOf(product: Product): number {
    return isLimited(product) ? Math.min(this.of(product), MAX_LINE_QTY) : MAX_LINE_QTY;
  }
}

/** Whether only a few packages are left, and no more will be ordered. */
export const isAlmostSoldOut = ({ stock }: Product) => stock > 0 && stock < 10;

/** Whether the product is not reordered when it runs out. */
export const isLimited = (product: Product) => isAlmostSoldOut(product) || product.deal?.kind === DealKind.Clearance;
