import { ProductCard } from '../../core/records/product-card';
import { ClientInfo } from '../../core/session/client-info';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { cardOf, CardRecord } from '../product-cards';

let openCard: ProductCard | undefined;

/** Opens the "find similar" overlay of a card in place of the open one, and tracks that. Does nothing without a card. */
export function showSimilarProducts(record: CardRecord | undefined): void {
  if (!record) return;
  if (openCard) openCard.similarShow = false;
  openCard = cardOf(record);
  openCard.similarShow = true;
  AppTracker.uploadTrackInfo({
    customerId: ClientInfo.instance.customerId,
    position: TrackPosition.LongPressToFindSimilar,
    type: TrackType.None,
  });
}
