import { ProductCard } from '../../core/records/product-card';
import { AppTracker } from '../../core/tracking/app-tracker';
import { showSimilarProducts } from './show-similar';

it('showSimilarProducts() closes the overlay of the previous card, for each kind of record', () => {
  vi.spyOn(AppTracker, 'uploadTrackInfo').mockImplementation(() => undefined);
  const card = (id: number) => ({ base: { id } }) as ProductCard;
  const cards = [1, 2, 3].map(card);
  const records = [cards[0], { info: cards[1] }, { appProduct: cards[2] }];
  for (const record of records) {
    showSimilarProducts(record);
    expect(cards.filter(({ similarShow }) => similarShow)).toEqual([cards[records.indexOf(record)]]);
  }
});
