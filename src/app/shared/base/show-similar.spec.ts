import { ProductCard } from '../../core/records/product-card';
import { AppTracker } from '../../core/tracking/app-tracker';
import { showSimilarProducts } from './show-similar';

it('opens one overlay of a list, whatever its rows hold their cards in', () => {
  vi.spyOn(AppTracker, 'uploadTrackInfo').mockImplementation(() => undefined);
  const card = (id: number) => ({ base: { id } }) as ProductCard;
  const cards = [1, 2, 3].map(card);
  const list = [cards[0], { info: cards[1] }, { appProduct: cards[2] }];
  for (const row of list) {
    showSimilarProducts(row, list);
    expect(cards.filter(({ similarShow }) => similarShow)).toEqual([cards[list.indexOf(row)]]);
  }
});
