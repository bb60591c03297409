import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import type { Currency } from '../../../core/records/session';

export interface PackingFeeProps {
  /** Place of the line in the caller's list: comes back with the result. */
  idx: number;
  itemId: number;
  /** 1 for the replacement cart of an order. */
  cartType?: number;
  /** Currency of that order. */
  appCurrency?: Currency;
}

export interface PackingFeeResult {
  idx: number;
  /** The repacking type that the line has now, 0 for none. */
  type: number;
  /** What it costs, in the customer's currency: 0, or a text with the currency's decimals. */
  fee: string | 0;
}

/** Lets the customer say how a line of the cart should be packed. Nothing when nothing was saved. */
export async function openRepacking(
  modals: ModalController,
  props: PackingFeeProps,
): Promise<PackingFeeResult | undefined> {
  const { PackingFeePage } = await import('./packing-fee.modal');
  return openModal(modals, { component: PackingFeePage, componentProps: { ...props } });
}
