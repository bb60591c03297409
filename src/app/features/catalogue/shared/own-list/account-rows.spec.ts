/*
 * Checks which buttons a row of the customer's own lists offers and whether its product is marked
 * as unavailable. Each case runs one product `base`, list type and edit mode through both
 * `hasButton` and `isUnavailable`.
 */
import { ProductCard } from '../../../../core/records/product-card';
import { hasButton, isUnavailable, ProductListType, RowButton } from './account-rows';

const { OnlyForYou, SpecBarg, WishList, RecycleBinCart, RecycleBinWish } = ProductListType;
/**
 * `filter` keeps this order, so the expected strings must name the buttons as heart, cart, delete,
 * move.
 */
const buttons: RowButton[] = ['heart', 'cart', 'delete', 'move'];

it.each([
  ['an offer for one customer', OnlyForYou, false, { display: true }, 'heart cart', false],
  ['an offer of an imitated brand', OnlyForYou, false, { isImitationBrand: true }, 'heart cart', true],
  ['a bargain', SpecBarg, false, {}, 'heart cart', false],
  ['a product on a wish list', WishList, false, { display: true }, '', false],
  ['a product on a wish list in edit mode', WishList, true, { display: true }, 'cart delete move', false],
  ['a product on a wish list that is no longer sold', WishList, true, {}, 'delete move', true],
  ['a product deleted from the cart that is no longer sold', RecycleBinCart, true, {}, 'heart delete', true],
  ['a product deleted from a wish list', RecycleBinWish, true, { display: true }, 'cart delete', false],
  [
    'a product of an imitated brand deleted from a wish list',
    RecycleBinWish,
    true,
    { display: true, isImitationBrand: true },
    'delete',
    true,
  ],
])('offers the right buttons for %s', (_, type, isEdit, base, offered, unavailable) => {
  // Both functions read only `base`, so the cast is enough. An empty `base` has no `display`,
  // which counts as no longer sold in wish lists and recycle bins, but not for a bargain.
  const product = { base } as ProductCard;
  expect(buttons.filter((button) => hasButton(button, product, type, isEdit)).join(' ')).toBe(offered);
  expect(isUnavailable(product, type)).toBe(unavailable);
});
