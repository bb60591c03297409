import { CanceledProductEntry } from '../../../core/records/account-lists';

/**
 * Availability of a product whose order item was cancelled.
 * - `gone`: no longer sold.
 * - `inStock`: enough is in stock.
 * - `preOrder`: less is in stock than the minimum quantity, but the shop restocks the product.
 * - `awaited`: the customer has requested a notice for when it is in stock again.
 * - `notifiable`: the customer can request such a notice.
 */
export type Availability = 'gone' | 'inStock' | 'preOrder' | 'awaited' | 'notifiable';

/** Products with this ready time, in days, are always restocked. */
const RESTOCK_DAYS = 3;

/** Returns the availability. Only products that are always restocked can be `inStock` or `preOrder`. */
export function availabilityOf({ appProduct, canceledProduct }: CanceledProductEntry): Availability {
  const { base, stockQty = 0 } = appProduct;
  if (!base.display) return 'gone';
  if (base.readyTime === RESTOCK_DAYS) return stockQty >= (base.minBatchQty ?? 0) ? 'inStock' : 'preOrder';
  return canceledProduct.isRegisterRemind ? 'awaited' : 'notifiable';
}
