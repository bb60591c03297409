import {
  type AccountProduct,
  type BrowsingHistoryEntry,
  type SpecialBargainsResult,
  type StockNoticeEntry,
} from '../../src/app/core/records/account-lists';
import type { PageData } from '../../src/app/core/response-state';
import { ResponseState } from '../../src/app/core/response-state';
import type { Call, Routes } from '../call';
import { categoryFilters, filterProducts, onlyForYou, pageOf, type Product, productCard } from '../catalogue';
import { productById } from '../catalogue/products';
import { dateIn } from '../dates';
import { bargainsFor } from '../home';
import { discountRecordsFor } from '../programmes/shipping-discounts';

/** Returns a page of product cards with additional fields. */
const cardsWith = (
  more: (product: Product) => Partial<AccountProduct>,
  found: Product[],
  call: Call,
): PageData<AccountProduct> =>
  pageOf(found, call.params['page'], (product) => ({ ...productCard(product, call), ...more(product) }));

/** Ids of stock notices are this number plus the product id. */
const FIRST_NOTICE_ID = 600_000;

export const accountRoutes: Routes = {
  'GET myAccount/stockNoticeProducts/:customer/:page': (call): PageData<StockNoticeEntry> => {
    const noticed = [...call.state.savedItems.of(call.owner).stockNotices]
      .reverse()
      .flatMap((id) => productById(id) ?? []);
    return pageOf(filterProducts(noticed, undefined, call.query['pNameOrCode']), call.params['page'], (each) => ({
      id: FIRST_NOTICE_ID + each.id,
      appProduct: productCard(each, call),
      isFreeProduct: each.freeSample,
    }));
  },
  'GET myAccount/removeNotice': ({ state, owner, query }) => {
    const wasRemoved = state.savedItems.of(owner).stockNotices.delete(Number(query['noticeId']) - FIRST_NOTICE_ID);
    return { state: wasRemoved ? ResponseState.Success : ResponseState.SystemError };
  },
  'POST myAccount/newHistoryBrowsing': (call): PageData<BrowsingHistoryEntry> => {
    const views = call.state.savedItems.of(call.owner).viewed;
    return pageOf(views, call.query['currentPage'], ({ productId, day }) => ({
      productId,
      browsing: day,
      info: productCard(productById(productId)!, call),
      isFreeProduct: productById(productId)!.freeSample,
    }));
  },
  'GET myAccount/specialBargainsForYou/:customer/:page': (call): SpecialBargainsResult => {
    const all = bargainsFor(call);
    const { categoryId, pNameOrCode } = call.query;
    const found = filterProducts(all, categoryId, pNameOrCode);
    return {
      page: cardsWith(() => ({ endDate: dateIn(14) }), found, call),
      catFilters: categoryFilters(all, call.lang),
    };
  },
  'GET myAccount/onlyForYouList/:customer/:page': (call) => {
    const found = call.customer ? filterProducts(onlyForYou(), undefined, call.query['pCodeOrName']) : [];
    return cardsWith(({ age }) => ({ joinDate: dateIn(-age) }), found, call);
  },
  'GET myAccount/shippingDiscountOnlyForYou': (call) => (call.customer ? discountRecordsFor(call) : []),
};
