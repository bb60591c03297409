import { ProductCard } from '../../../../core/records/product-card';
import { hasButton, isUnavailable, ProductListType, RowButton } from './account-rows';

const { OnlyForYou, SpecBarg, WishList, RecycleBinCart, RecycleBinWish } = ProductListType;
const buttons: RowButton[] = ['heart', 'cart', 'delete', 'move'];

it.each([
  ['an offer', OnlyForYou, false, { display: true }, 'heart cart', false],
  ['an offer of another brand', OnlyForYou, false, { isImitationBrand: true }, 'heart cart', true],
  ['a bargain', SpecBarg, false, {}, 'heart cart', false],
  ['a wish', WishList, false, { display: true }, '', false],
  ['a wish in edit mode', WishList, true, { display: true }, 'cart delete move', false],
  ['a wish no longer sold', WishList, true, {}, 'delete move', true],
  ['deleted from the cart and no longer sold', RecycleBinCart, true, {}, 'heart delete', true],
  ['deleted from a wish list', RecycleBinWish, true, { display: true }, 'cart delete', false],
  ['deleted and of another brand', RecycleBinWish, true, { display: true, isImitationBrand: true }, 'delete', true],
])('%s', (_, type, isEdit, base, offered, unavailable) => {
  const product = { base } as ProductCard;
  expect(buttons.filter((button) => hasButton(button, product, type, isEdit)).join(' ')).toBe(offered);
  expect(isUnavailable(product, type)).toBe(unavailable);
});
