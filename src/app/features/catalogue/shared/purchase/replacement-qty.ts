import { ProductCard } from '../../../../core/records/product-card';

/** Returns the possible quantity of a replacement. Some kinds of products have a minimum and may have a limited stock. */
export function replacementQty({ base, p3StockQty = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const minQty = base.finalMinOrderQty ?? 1;
  return Math.max(minQty, Math.min(qty, p3StockQty));
}
