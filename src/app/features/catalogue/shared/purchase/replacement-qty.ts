import { ProductCard } from '../../../../core/records/product-card';

/** Returns `qty`, limited to the minimum and to the stock for replacements. Most kinds of products have no such limits. */
export function replacementQty({ base, p3StockQty = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const minQty = base.finalMinOrderQty ?? 1;
  return Math.max(minQty, Math.min(qty, p3StockQty));
}
