import type { CatFilterOption } from '../../src/app/core/records/category';
import type { PageData } from '../../src/app/core/response-state';
import type { Call, Routes } from '../call';
import { card, type Product, products } from '../catalogue';
import { dateIn } from '../dates';
import { bargainsFor } from '../home';

const PAGE_SIZE = 20;

/** One page of cards, each with what the list adds to it. */
function pageOf<T>(found: Product[], call: Call, more: (product: Product) => T): PageData<T> {
  const page = Number(call.params['page']) || 1;
  const datas = found
    .slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE)
    .map((product) => ({ ...card(product, call), ...more(product) }));
  return { datas, page, size: PAGE_SIZE, total: found.length };
}

/** The departments of the products, each followed by its categories. */
function categoryFilter(found: Product[]): CatFilterOption[] {
  const paths = found.map(({ categories }) => categories);
  const roots = [...new Set(paths.map(([root]) => root))];
  return roots.flatMap((root) => [
    { id: root.id, name: root.name, lv: 1 },
    ...root.children
      .filter((child) => paths.some(([, second]) => second === child))
      .map(({ id, name }) => ({ id, name, lv: 2 })),
  ]);
}

const wanted = (text = '') => {
  const part = text.trim().toLowerCase();
  return ({ name, code }: Product) => `${code} ${name}`.toLowerCase().includes(part);
};

export const account: Routes = {
  'GET myAccount/specialBargainsForYou/:customer/:page': (call) => {
    const { categoryId, pNameOrCode } = call.query;
    const found = bargainsFor(call, { categoryId: Number(categoryId) || undefined }).filter(wanted(pNameOrCode));
    return {
      page: pageOf(found, call, () => ({ endDate: dateIn(14) })),
      catFilters: categoryFilter(bargainsFor(call)),
    };
  },
  'GET myAccount/onlyForYouList/:customer/:page': (call) => {
    const found = call.customer ? products.filter(({ onlyForYou, gone }) => onlyForYou && !gone) : [];
    return pageOf(found.filter(wanted(call.query['pCodeOrName'])), call, ({ age }) => ({ joinDate: dateIn(-age) }));
  },
  'GET myAccount/shippingDiscountOnlyForYou': ({ customer }) => {
    const validity = { startDate: dateIn(-10), endDate: dateIn(50) };
    const byAmount = { freightType: 2, reBate: 0.15, miniMum: 80, ...validity };
    const byQuantity = { freightType: 1, reBate: 1, miniBatch: 60, fee: 2.5, weightLimite: 3, ...validity };
    const forVip = { freightType: 10, vipRebate: 20, vipRatingId: 1, miniMum: 50, ...validity };
    if (!customer) return [];
    return customer.batchDiscount === 100 ? [forVip, byQuantity, byAmount] : [byAmount];
  },
};
