import { ProductCard } from '../../../../core/records/product-card';

/** Returns `qty`, corrected to the minimum and the stock. Most kinds of products have no limits as replacements. */
export function clampReplacementQty({ base, p3StockQty: stock = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const minQty = base.finalMinOrderQty ?? 1;
  return Math.max(minQty, Math.min(qty, stock));
}
