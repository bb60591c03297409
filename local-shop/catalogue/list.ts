import type { ListAd, ProductListResult } from '../../src/app/core/records/product-list';
import { AreaType } from '../../src/app/core/search/area-type';
import type { Call } from '../call';
import { translate } from '../translations';
import { banners } from './banners';
import { productCard } from './card';
import { facetsOf } from './facets';
import { correctSpelling, productByCode } from './keyword';
import { pageOf } from './paging';
import type { Product } from './product';
import { similarTo } from './recommend';
import { type Condition, findProducts, fullMatches, search, sortProducts } from './search';
import { shuffle } from './seeded-random';
import { supplierInfo } from './supplier-info';
import { type Supplier, supplierById, suppliers } from './suppliers';

/** Keywords that open another list. */
const REDIRECTS: Record<string, Condition> = {
  sale: { areaType: AreaType.Promotion },
  clearance: { areaType: AreaType.Closeout },
  'new arrivals': { areaType: AreaType.NewArrivals },
  'best sellers': { areaType: AreaType.BestSellers },
  ...Object.fromEntries(
    suppliers.map(({ name }) => [name.toLowerCase(), { areaType: AreaType.BrandsQuorbel, supplierName: name }]),
  ),
};

/** Returns a page of a product list or search, with its filters. */
export function productList(requested: Condition, call: Call): ProductListResult {
  const keyword = requested.keyword?.trim().toLowerCase();
  const redirectCond = REDIRECTS[keyword ?? ''];
  if (redirectCond) return { page: { datas: [], page: 1, size: 0, total: 0 }, redirectCond };

  const exact = productByCode(keyword);
  if (exact) return exactMatch(exact, call);

  const correctWord = keyword && !fullMatches(search({ keyword }, call)).length ? correctSpelling(keyword) : undefined;
  const condition = correctWord ? { ...requested, keyword: correctWord } : requested;
  const hits = search(condition, call);
  const products = sortProducts(fullMatches(hits), condition.sort, call);
  const page = pageOf(products, requested.page, (each) => productCard(each, call));
  // Repeat the last product of the previous page, as if the list had changed meanwhile. The app must skip it.
  if (page.page > 1) page.datas.unshift(productCard(products[(page.page - 1) * page.size - 1], call));
  const supplierShown = supplierOfList(condition);
  return {
    page: requested.onlyFilter ? { ...page, datas: [] } : page,
    filter: requested.needFilter ? facetsOf(condition, hits, call.lang) : undefined,
    supplierVo: supplierShown && supplierInfo(supplierShown, call),
    categoryProducts: supplierShown && departmentsOf(supplierShown, call),
    adsList: page.page > 1 || keyword || supplierShown ? undefined : adsFor(condition, call),
    correctWord,
    fewProductId: keyword ? (products[0]?.id ?? 0) : undefined,
  };
}

/** Returns a single product, which the app opens at once. A discontinued one is replaced by a similar product. */
function exactMatch(exact: Product, call: Call): ProductListResult {
  const successor = exact.discontinued ? similarTo(exact, call)[0] : undefined;
  const shown = successor
    ? { ...productCard(successor, call), repeatProduct: true, relationProductId: exact.id }
    : productCard(exact, call);
  return { page: pageOf([shown], 1, (each) => each), isSearchNoData: true };
}

function supplierOfList({ areaType, supplierId, supplierName }: Condition): Supplier | undefined {
  if (areaType !== AreaType.BrandsQuorbel) return undefined;
  return supplierId?.length === 1 ? supplierById(supplierId[0]) : suppliers.find(({ name }) => name === supplierName);
}

function departmentsOf({ name }: Supplier, call: Call) {
  const second = new Set(findProducts({ supplierName: name }, call).map(({ categories }) => categories[1]));
  return [...second].map((each) => ({ categoryId2: each.id, name: translate(each.name, call.lang) }));
}

const adsFor = ({ areaType, categoryId }: Condition, { lang }: Call): ListAd[] =>
  shuffle(banners, `ads ${areaType} ${categoryId}`)
    .slice(0, 3)
    .map(({ image, title, text, cond }) => ({
      img1: image,
      info2: translate(title, lang),
      info3: translate(text, lang),
      cond,
    }));
