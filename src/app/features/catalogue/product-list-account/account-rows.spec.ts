/*
 * Checks which parts each kind of list offers for a product, and when the product counts as
 * unavailable.
 */
import { ProductCard } from '../../../core/records/product-card';
import { hasPart, isUnavailable, ProductListType, RowPart } from './account-rows';

const { OnlyForYou, SpecBarg, WishList, RecycleBinCart, RecycleBinWish } = ProductListType;
const parts: RowPart[] = ['box', 'heart', 'cart', 'delete', 'move'];

// Each case gives the list, edit mode, the product's fields, the expected parts and whether it is
// unavailable. The two answers are independent: an offer of another brand is unavailable and still
// has its heart and cart. Without `display` a product loses its box in the cart's bin, but keeps
// it on a wish list.
it.each([
  ['an offer', OnlyForYou, false, { display: true }, 'heart cart', false],
  ['an offer of another brand', OnlyForYou, false, { isImitationBrand: true }, 'heart cart', true],
  ['a bargain', SpecBarg, false, {}, 'heart cart', false],
  ['a wish', WishList, false, { display: true }, '', false],
  ['a wish in edit mode', WishList, true, { display: true }, 'box cart delete move', false],
  ['a wish no longer sold', WishList, true, {}, 'box delete move', true],
  ['deleted from the cart', RecycleBinCart, true, { display: true }, 'box heart delete', false],
  ['deleted from the cart and no longer sold', RecycleBinCart, true, {}, 'heart delete', true],
  ['deleted from a wish list', RecycleBinWish, true, { display: true }, 'box cart delete', false],
  ['deleted and of another brand', RecycleBinWish, true, { display: true, isImitationBrand: true }, 'box delete', true],
])('%s', (_, type, isEdit, base, offered, unavailable) => {
  const product = { base } as ProductCard;
  // The order of the names is that of `parts` above, not that of the table being tested.
  expect(parts.filter((part) => hasPart(part, product, type, isEdit)).join(' ')).toBe(offered);
  expect(isUnavailable(product, type)).toBe(unavailable);
});
