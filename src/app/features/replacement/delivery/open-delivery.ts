import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import type { ReplacementShippingChoice } from '../../../core/records/replacement';
import type { Currency } from '../../../core/records/session';
import type { Id } from '../../../core/rest/session-params';

/** The parcel that a shipping method is chosen for, by its number in the shop. */
export enum ReplacementParcel {
  Replacement = 0,
  Ready = 1,
  Rest = 2,
}

export interface ReplacementDeliveryProps {
  orderId: Id;
  /** The method that is in force. */
  deliveryId?: number;
  /** Goes back to the shop as it came from there. */
  invoiceCategory?: number;
  /** The parcel that it is about. */
  stop: ReplacementParcel;
  /** Of the order. */
  appCurrency?: Currency;
}

/** Lets the customer choose how a parcel of an order that ran short travels. Nothing when it was closed without a choice. */
export async function openDelivery(
  modalCtrl: ModalController,
  props: ReplacementDeliveryProps,
): Promise<ReplacementShippingChoice | undefined> {
  const { ReplacementDeliveryPage } = await import('./replacement-delivery.page');
  return openModal(modalCtrl, { component: ReplacementDeliveryPage, componentProps: { ...props } });
}
