import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import type { Id } from '../../../core/rest/session-params';

/** Lists the missing goods of an order. Returns the id of the product that the customer wants to replace, if any. */
export async function openShortItems(modalCtrl: ModalController, orderId: Id): Promise<number | undefined> {
  const { ReplacementProductPage } = await import('./replacement-product.page');
  const result = await openModal<{ productId: number }>(modalCtrl, {
    component: ReplacementProductPage,
    componentProps: { orderId },
  });
  return result?.productId;
}
