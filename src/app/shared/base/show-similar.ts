import { ProductCard } from '../../core/records/product-card';
import { ClientInfo } from '../../core/session/client-info';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { cardOf, CardRecord } from '../product-cards';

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
