import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import type { Currency } from '../../../core/records/session';

export interface PackingFeeProps {
  /** Index of the line in the caller's list. */
  idx: number;
  itemId: number;
  /** 1 for the replacement cart of an order. */
  cartType?: number;
  /** Currency of the order, if `cartType` is 1. */
  appCurrency?: Currency;
}

export interface PackingFeeResult {
  idx: number;
  /** Id of the saved packing type, 0 for none. */
  type: number;
  /** Fee in the customer's currency: 0, or a text with the decimals of the currency. */
  fee: string | 0;
}

/** Lets the customer choose how a cart line is packed. Returns undefined if nothing was saved. */
export async function openRepacking(
  modals: ModalController,
  props: PackingFeeProps,
): Promise<PackingFeeResult | undefined> {
  const { PackingFeePage } = await import('./packing-fee.modal');
  return openModal(modals, { component: PackingFeePage, componentProps: { ...props } });
}
