import { CanceledProductEntry } from '../../../core/records/account-lists';

/**
 * Availability of a cancelled product. `awaited`: the customer has requested a notice when it is in stock again;
 * `notifiable`: they can request it; `gone`: no longer sold.
 */
export type Availability = 'gone' | 'inStock' | 'preOrder' | 'awaited' | 'notifiable';

/** Ready time of goods that the shop always restocks, in days. */
const RESTOCK_DAYS = 3;

export function availabilityOf({ appProduct, canceledProduct }: CanceledProductEntry): Availability {
  const { base, stockQty = 0 } = appProduct;
  if (!base.display) return 'gone';
  if (base.readyTime === RESTOCK_DAYS) return stockQty >= (base.minBatchQty ?? 0) ? 'inStock' : 'preOrder';
  return canceledProduct.isRegisterRemind ? 'awaited' : 'notifiable';
}
