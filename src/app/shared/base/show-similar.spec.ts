import { ProductCard } from '../../core/records/product-card';
import { AppTracker } from '../../core/tracking/app-tracker';
import { showSimilarProducts } from './show-similar';

it('opens one overlay at a time, whatever a row holds its card in', () => {
  vi.spyOn(AppTracker, 'uploadTrackInfo').mockImplementation(() => undefined);
  const card = (id: number) => ({ base: { id } }) as ProductCard;
  const cards = [1, 2, 3].map(card);
  const list = [cards[0], { info: cards[1] }, { appProduct: cards[2] }];
  for (const row of list) {
    showSimilarProducts(row);
    expect(cards.filter(({ similarShow }) => similarShow)).toEqual([cards[list.indexOf(row)]]);
  }
});
