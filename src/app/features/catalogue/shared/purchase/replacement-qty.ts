import { ProductCard } from '../../../../core/records/product-card';

/**
 * Returns the quantity of a replacement, limited to its minimum and its stock. Most kinds of products have no such limits:
 * then returns `qty`.
 */
export function replacementQty({ base, p3StockQty = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const minQty = base.finalMinOrderQty ?? 1;
  return Math.max(minQty, Math.min(qty, p3StockQty));
}
