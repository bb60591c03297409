import { ProductCard } from '../../../../core/records/product-card';
import { isPreOrder } from '../../../../shared/price/price-rules';

/** Working days until the package is sent. */
const IN_STOCK_DAYS = '2-3';
const RESTOCK_DAYS = '8-10';
const SLOW_RESTOCK_DAYS = '30-45';

/** Returns "IN STOCK" if the stock is sufficient, "PRE-ORDER" if the shop must order the product first, otherwise "". */
export function availability(product: ProductCard, qty: number): string {
  const { stockQty = 0 } = product;
  if (stockQty > 0 && qty <= stockQty) return 'IN STOCK';
  return isPreOrder(product, qty) ? 'PRE-ORDER' : '';
}

/**
 * Returns the working days until this quantity is sent, such as "2-3".
 * @param isSlow whether restocking takes long
 */
export function readyTime(product: ProductCard, qty: number, isSlow = false): string {
  const { stockQty = 0, isBindStock: hasLimitedStock, isClearanceInventory } = product;
  const isInStock = stockQty > 0 && qty <= stockQty && !hasLimitedStock && !isClearanceInventory;
  if (isInStock || !isPreOrder(product, qty)) return IN_STOCK_DAYS;
  return isSlow ? SLOW_RESTOCK_DAYS : RESTOCK_DAYS;
}
