import { ProductCard } from '../../core/records/product-card';
import { ClientInfo } from '../../core/session/client-info';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';

/** What lists show: cards, or rows that hold theirs in a field. */
export type CardRecord = ProductCard | { info: ProductCard } | { appProduct: ProductCard };

export function cardOf(record: CardRecord): ProductCard {
  if ('info' in record && record.info?.base) return record.info;
  return 'appProduct' in record ? record.appProduct : (record as ProductCard);
}

/** There is enough of the product to draw it. */
export const isWhole = (card: ProductCard | undefined): boolean => !!card?.base && card.price?.now != null;

/** Without those that can't be drawn. */
export function wholeOnes(products: ProductCard[] | undefined): ProductCard[] {
  return products?.filter(isWhole) ?? [];
}

/** The card whose find-similar overlay is open: there is never more than one. */
let shown: ProductCard | undefined;

/** Opens the find-similar overlay of this card and closes that of any other. */
export function showSimilarProducts(record: CardRecord | undefined): void {
  if (!record) return;
  if (shown) shown.similarShow = false;
  shown = cardOf(record);
  shown.similarShow = true;
  AppTracker.uploadTrackInfo({
    customerId: ClientInfo.instance.customerId,
    position: TrackPosition.LongPressToFindSimilar,
    type: TrackType.None,
  });
}
