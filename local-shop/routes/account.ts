import {
  type AccountProduct,
  type BrowsingHistoryEntry,
  type SpecialBargainsResult,
  type StockNoticeEntry,
} from '../../src/app/core/records/account-lists';
import type { PageData } from '../../src/app/core/response-state';
import { ResponseState } from '../../src/app/core/response-state';
import type { Call, Routes } from '../call';
import { card, catFilters, narrow, onlyForYou, pageOf, type Product } from '../catalogue';
import { product } from '../catalogue/products';
import { dateIn } from '../dates';
import { bargainsFor } from '../home';
import { discountsFor } from '../programmes/shipping-offers';

/** One page of cards, each with what the list adds to it. */
const cardsWith = (
  more: (product: Product) => Partial<AccountProduct>,
  found: Product[],
  call: Call,
): PageData<AccountProduct> =>
  pageOf(found, call.params['page'], (product) => ({ ...card(product, call), ...more(product) }));

/** Notices have ids of their own. */
const NOTICE = 600_000;

export const accountRoutes: Routes = {
  'GET myAccount/stockNoticeProducts/:customer/:page': (call): PageData<StockNoticeEntry> => {
    const asked = [...call.state.shelves.of(call.owner).stockNotices].reverse().flatMap((id) => product(id) ?? []);
    return pageOf(narrow(asked, undefined, call.query['pNameOrCode']), call.params['page'], (each) => ({
      id: NOTICE + each.id,
      appProduct: card(each, call),
      isFreeProduct: each.free,
    }));
  },
  'GET myAccount/removeNotice': ({ state, owner, query }) => {
    const wasThere = state.shelves.of(owner).stockNotices.delete(Number(query['noticeId']) - NOTICE);
    return { state: wasThere ? ResponseState.Success : ResponseState.SystemError };
  },
  'POST myAccount/newHistoryBrowsing': (call): PageData<BrowsingHistoryEntry> => {
    const looks = call.state.shelves.of(call.owner).viewed;
    return pageOf(looks, call.query['currentPage'], ({ productId, day }) => ({
      productId,
      browsing: day,
      info: card(product(productId)!, call),
      isFreeProduct: product(productId)!.free,
    }));
  },
  'GET myAccount/specialBargainsForYou/:customer/:page': (call): SpecialBargainsResult => {
    const all = bargainsFor(call);
    const { categoryId, pNameOrCode } = call.query;
    const found = narrow(all, categoryId, pNameOrCode);
    return { page: cardsWith(() => ({ endDate: dateIn(14) }), found, call), catFilters: catFilters(all, call.lang) };
  },
  'GET myAccount/onlyForYouList/:customer/:page': (call) => {
    const found = call.customer ? narrow(onlyForYou(), undefined, call.query['pCodeOrName']) : [];
    return cardsWith(({ age }) => ({ joinDate: dateIn(-age) }), found, call);
  },
  'GET myAccount/shippingDiscountOnlyForYou': (call) => (call.customer ? discountsFor(call) : []),
};
