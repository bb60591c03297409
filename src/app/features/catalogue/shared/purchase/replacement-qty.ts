import { ProductCard } from '../../../../core/records/product-card';

/** How many of a product can replace what an order lacks: some kinds have a least quantity, and may have a stock of their own. */
export function replacementQty({ base, p3StockQty = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const least = base.finalMinOrderQty ?? 1;
  return Math.max(least, Math.min(qty, p3StockQty));
}
