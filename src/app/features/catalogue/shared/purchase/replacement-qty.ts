import { ProductCard } from '../../../../core/records/product-card';

/** Limits the quantity of a replacement to its minimum and its stock. Only some kinds of products have such limits. */
export function replacementQty({ base, p3StockQty = Infinity }: ProductCard, qty: number): number {
  if (!base.isJeProduct && !base.isOnlyForYou && !base.isPremium) return qty;
  const minQty = base.finalMinOrderQty ?? 1;
  return Math.max(minQty, Math.min(qty, p3StockQty));
}
