import { convertToParamMap } from '@angular/router';
import { readProductPageQuery } from './product-page-query';

const card = JSON.stringify({ base: { id: 7 }, price: { now: 2 } });

it.each<[string, Record<string, unknown>, object]>([
  ['a card', { product: card, productId: '8', position: '-91' }, { productId: 7, position: -91 }],
  ['an id', { productId: '8', rePid: '5', pointType: '3' }, { productId: 8, rePid: 5, pointType: '3' }],
  ['no JSON', { product: '{"base":', productId: '8' }, { card: undefined, productId: 8 }],
  ['JSON that is no card', { product: '"7"', productId: '8' }, { card: undefined, productId: 8 }],
  ['nothing', {}, { card: undefined, productId: undefined, rePid: 0 }],
  ['a substitute', { productId: 8, isReplaceProduct: 1, replaceOrdeId: '55' }, { replaceOrdeId: '55' }],
  ['an order alone', { productId: '8', replaceOrdeId: '55' }, { replaceOrdeId: undefined }],
])('opened with %s', (_, query, entry) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(readProductPageQuery(convertToParamMap(query))).toMatchObject(entry);
});
