import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import type { ReplacementShippingChoice } from '../../../core/records/replacement';
import type { Currency } from '../../../core/records/session';
import type { Id } from '../../../core/rest/session-params';

/** Kinds of parcels, with the server's numbers. */
export enum ReplacementParcel {
  /** The order with its replacements. */
  Replacement = 0,
  /** The available goods, sent now. */
  Ready = 1,
  /** The missing goods, sent later. */
  Rest = 2,
}

export interface ReplacementDeliveryProps {
  orderId: Id;
  /** Id of the current shipping method. */
  deliveryId?: number;
  /** Number of products in the parcel. */
  invoiceCategory?: number;
  /** Kind of parcel. */
  stop: ReplacementParcel;
  /** Currency in which the order is shown. */
  appCurrency?: Currency;
}

/**
 * Lets the customer choose the shipping method for a parcel. Returns the choice, which is already saved on the server, or
 * undefined.
 */
export async function openDelivery(
  modalCtrl: ModalController,
  props: ReplacementDeliveryProps,
): Promise<ReplacementShippingChoice | undefined> {
  const { ReplacementDeliveryPage } = await import('./replacement-delivery.page');
  return openModal(modalCtrl, { component: ReplacementDeliveryPage, componentProps: { ...props } });
}
