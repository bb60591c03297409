import { ProductCard } from '../../../../core/records/product-card';

/** Returns `qty`, corrected to the limits for replacements. Most kinds of products have none. */
export function replacementQty({ base, p3StockQty = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const minQty = base.finalMinOrderQty ?? 1;
  return Math.max(minQty, Math.min(qty, p3StockQty));
}
