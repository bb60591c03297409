import { DealKind } from '../catalogue/deal';
import type { Product } from '../catalogue/product';

/** More than this no line of a cart takes. */
const MAX_LINE_QTY = 9999;

/** Packages on hand of each product: as the catalogue says at the start, until somebody sells some. */
export class Stock {
  private readonly changed = new Map<number, number>();

  of({ id, stock }: Product): number {
    return this.changed.get(id) ?? stock;
  }

  set({ id }: Pick<Product, 'id'>, packages: number): void {
    this.changed.set(id, packages);
  }

  /** How many of a product one cart can have. Most goods are ordered anew when they run short; of some there is only what there is. */
  maxQtyOf(product: Product): number {
    return isLimited(product) ? Math.min(this.of(product), MAX_LINE_QTY) : MAX_LINE_QTY;
  }
}

/** The last few of their kind. */
export const isAlmostSoldOut = ({ stock }: Product) => stock > 0 && stock < 10;

export const isLimited = (product: Product) => isAlmostSoldOut(product) || product.deal?.kind === DealKind.Clearance;
