import type { HotCategoryTile, NewUserInfo } from '../../src/app/core/records/new-user';
import type { ProductCard } from '../../src/app/core/records/product-card';
import type { PageData } from '../../src/app/core/response-state';
import { AreaType } from '../../src/app/core/search/area-type';
import type { Call } from '../call';
import { firstOrderGifts } from '../cart';
import {
  categories,
  displayAmount,
  findProducts,
  pageOf,
  priceFor,
  productById,
  productByPicture,
  productCard,
} from '../catalogue';
import { translate } from '../translations';
import { isNewcomer } from './newcomers';
import { FIRST_ORDER_MIN_USD } from './shipping-discounts';

const MAX_FLASH_DEALS = 6;
const MAX_HOT_CATEGORIES = 8;

function freeSampleCard(call: Call): ProductCard {
  const found = productByPicture('needles.webp');
  const record = productCard(found, call);
  const price = { now: 0, old: displayAmount(found.usd, call.currency), discount: 100, promotion: true };
  return { ...record, base: { ...record.base, onlyForYouMinBatchQty: 1 }, price };
}

export function newUserInfo(call: Call): NewUserInfo {
  const deals = findProducts({ areaType: AreaType.DailyDeals }, call).filter(({ deal }) => deal?.seconds);
  return {
    underOne: firstOrderGifts().map((gift) => productCard(gift, call)),
    freeGift: [freeSampleCard(call)],
    flashProduct: deals
      .slice(0, MAX_FLASH_DEALS)
      .map((each) => ({ ...productCard(each, call), endTime: each.deal!.seconds! })),
    newCustomerProducts: isNewcomer(call)
      ? findProducts({}, call)
          .filter(({ firstOrderDeal, deal }) => firstOrderDeal && !deal)
          .map(({ id }) => id)
      : [],
    minAmount: FIRST_ORDER_MIN_USD,
  };
}

export const hotCategories = (call: Call): HotCategoryTile[] =>
  categories.slice(0, MAX_HOT_CATEGORIES).map(({ id, name }) => {
    const goods = findProducts({ categoryId: id }, call);
    return {
      id,
      name: translate(name, call.lang),
      image: `pictures/${goods[0].pictures[0]}`,
      price: displayAmount(Math.min(...goods.map((each) => priceFor(each, call))), call.currency),
      sort: 8,
    };
  });

export const newCustomerProducts = (call: Call): PageData<ProductCard> =>
  pageOf(
    (call.body as number[]).flatMap((id) => productById(id) ?? []),
    call.params['page'],
    (each) => productCard(each, call),
  );
