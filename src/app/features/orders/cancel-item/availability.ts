import { CanceledProductEntry } from '../../../core/records/account-lists';

/**
 * `awaited`: the customer has requested a notice for when it is in stock again. `notifiable`: they can request one. `gone`:
 * no longer sold.
 */
export type Availability = 'gone' | 'inStock' | 'preOrder' | 'awaited' | 'notifiable';

/** Ready time of goods that are always restocked. */
const RESTOCK_DAYS = 3;

export function availabilityOf({ appProduct, canceledProduct }: CanceledProductEntry): Availability {
  const { base, stockQty = 0 } = appProduct;
  if (!base.display) return 'gone';
  if (base.readyTime === RESTOCK_DAYS) return stockQty >= (base.minBatchQty ?? 0) ? 'inStock' : 'preOrder';
  return canceledProduct.isRegisterRemind ? 'awaited' : 'notifiable';
}
