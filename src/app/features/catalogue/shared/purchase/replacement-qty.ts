import { ProductCard } from '../../../../core/records/product-card';

/** Returns `qty`, corrected to the limits for replacements. Most kinds of products have no limits. */
export function replacementQty({ base, p3StockQty: stock = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const minQty = base.finalMinOrderQty ?? 1;
  return Math.max(minQty, Math.min(qty, stock));
}
