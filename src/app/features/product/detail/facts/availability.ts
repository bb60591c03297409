import { ProductCard } from '../../../../core/records/product-card';
import { isPreOrder } from '../../../../shared/price/price-rules';

/** Working days until a package leaves. */
const AT_ONCE = '2-3';
const LATER = '8-10';
const MUCH_LATER = '30-45';

/** A dictionary key, or nothing when the shop can't say. */
export function availability(product: ProductCard, qty: number): string {
  const { stockQty = 0 } = product;
  if (stockQty > 0 && qty <= stockQty) return 'IN STOCK';
  return isPreOrder(product, qty) ? 'PRE-ORDER' : '';
}

/** `isSlow` says that getting more in takes long. */
export function readyTime(product: ProductCard, qty: number, isSlow = false): string {
  const { stockQty = 0, isBindStock, isClearanceInventory } = product;
  const isThere = stockQty > 0 && qty <= stockQty && !isBindStock && !isClearanceInventory;
  if (isThere || !isPreOrder(product, qty)) return AT_ONCE;
  return isSlow ? MUCH_LATER : LATER;
}
