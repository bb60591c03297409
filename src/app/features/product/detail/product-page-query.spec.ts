import { convertToParamMap } from '@angular/router';
import { readProductPageQuery } from './product-page-query';

const card = JSON.stringify({ base: { id: 7 }, price: { now: 2 } });

it.each<[string, Record<string, unknown>, object]>([
  ['the record of the product', { product: card, productId: '8', position: '-91' }, { productId: 7, position: -91 }],
  ['an id only', { productId: '8', rePid: '5', pointType: '3' }, { productId: 8, rePid: 5, pointType: '3' }],
  ['invalid JSON', { product: '{"base":', productId: '8' }, { card: undefined, productId: 8 }],
  ['JSON that is no product', { product: '"7"', productId: '8' }, { card: undefined, productId: 8 }],
  ['no parameters', {}, { card: undefined, productId: undefined, rePid: 0 }],
  ['a replacement in an order', { productId: 8, isReplaceProduct: 1, replaceOrdeId: '55' }, { replaceOrdeId: '55' }],
  ['an order, but no replacement', { productId: '8', replaceOrdeId: '55' }, { replaceOrdeId: undefined }],
])('reads a query with %s', (_, query, expected) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  expect(readProductPageQuery(convertToParamMap(query))).toMatchObject(expected);
});
