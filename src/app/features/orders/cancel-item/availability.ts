import { CanceledProductEntry } from '../../../core/records/account-lists';

export type Availability = 'gone' | 'inStock' | 'preOrder' | 'awaited' | 'notifiable';

/** Goods that the shop always has again within three days. */
const RESTOCK_DAYS = 3;

/** Whether a cancelled product can be had now, or is waited for. */
export function availabilityOf({ appProduct, canceledProduct }: CanceledProductEntry): Availability {
  const { base, stockQty = 0 } = appProduct;
  if (!base.display) return 'gone';
  if (base.readyTime === RESTOCK_DAYS) return stockQty >= (base.minBatchQty ?? 0) ? 'inStock' : 'preOrder';
  return canceledProduct.isRegisterRemind ? 'awaited' : 'notifiable';
}
