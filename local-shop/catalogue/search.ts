import { SUPPLIER_PROPERTY_ID } from '../../src/app/core/records/product-list';
import { AreaType } from '../../src/app/core/search/area-type';
import type { SearchCond } from '../../src/app/core/search/search-cond';
import type { Call } from '../call';
import { priceFor } from './card';
import { DealKind } from './deal';
import { keywordTest } from './keyword';
import { displayAmount } from './money';
import type { Product } from './product';
import { products } from './products';
import { isMix, offerKinds, type ProductTest, protections } from './tags';

/** Search condition. All fields are optional. */
export type Condition = Partial<SearchCond>;

/** The app sends this area for the premium list, if the list has no other title. */
const UNTITLED_PREMIUM_AREA = 38;

const inDepartment =
  (...names: string[]): ProductTest =>
  ({ categories }) =>
    names.includes(categories[0].name);

/** Tests for the products in each area. Areas without a test contain all products. */
const AREA_TESTS: Partial<Record<number, ProductTest>> = {
  [AreaType.NewArrivals]: ({ isNew }) => isNew,
  [AreaType.New]: ({ isNew }) => isNew,
  [AreaType.BestSellers]: ({ sold }) => sold > 250,
  [AreaType.MixProducts]: isMix,
  [AreaType.Promotion]: ({ deal }) => !!deal,
  [AreaType.Sale]: ({ deal }) => !!deal,
  [AreaType.Sales]: ({ deal }) => !!deal,
  [AreaType.DailyDeals]: ({ deal }) => deal?.kind === DealKind.Sale,
  [AreaType.Closeout]: ({ deal }) => deal?.kind === DealKind.Clearance,
  [AreaType.FixedPriceDeals]: ({ usd }) => usd > 3 && usd <= 5,
  [AreaType.FixedPriceDeals3]: ({ usd }) => usd > 1 && usd <= 3,
  [AreaType.Jewelry]: ({ finished }) => finished,
  [AreaType.Christmas]: inDepartment('Packaging & Display', 'Finished Pieces'),
  [AreaType.Premium]: ({ premium }) => premium,
  [UNTITLED_PREMIUM_AREA]: ({ premium }) => premium,
  [AreaType.BrandsVindreth]: inDepartment('Jewelry Findings', 'Charms & Pendants'),
};

/** Ranges of the filter "discount", in percent. */
const DISCOUNT_RANGES = [
  [1, 100],
  [20, 40],
  [40, 60],
  [60, 100],
];

/** Sort functions by the app's sort code. */
const SORT_ORDERS: Record<number, (call: Call) => (a: Product, b: Product) => number> = {
  1: (call) => (a, b) => priceFor(a, call) - priceFor(b, call),
  2: (call) => (a, b) => priceFor(b, call) - priceFor(a, call),
  4: () => (a, b) => a.age - b.age,
  5: () => (a, b) => b.sold - a.sold,
  10: () => (a, b) => (b.deal?.percent ?? 0) - (a.deal?.percent ?? 0),
  11: () => (a, b) => b.sold - a.sold,
};

/** Returns the products that match the condition, sorted as it requires. */
export function findProducts(condition: Condition, call: Call): Product[] {
  return sortProducts(fullMatches(search(condition, call)), condition.sort, call);
}

/** Sorts products by the app's sort code. Keeps the order for unknown codes, such as "best match". */
export function sortProducts(list: Product[], sort: number | undefined, call: Call): Product[] {
  const order = SORT_ORDERS[sort ?? 0];
  return order ? [...list].sort(order(call)) : list;
}

export const fullMatches = (hits: Hit[]) =>
  hits.filter(({ failedTest }) => failedTest === undefined).map(({ product }) => product);

export interface Hit {
  product: Product;
  /** The test that the product fails, if it is the only one. The product would be found with another value there. */
  failedTest?: string;
}

/** Returns all products that fail at most one test of the condition. */
export function search(condition: Condition, call: Call): Hit[] {
  const tests = testsOf(condition, call);
  const hits: Hit[] = [];
  for (const product of listedProducts(condition.areaType)) {
    const failed = tests.filter(([, test]) => !test(product));
    if (failed.length < 2) hits.push({ product, failedTest: failed[0]?.[0] });
  }
  return hits;
}

const productsByRank = [...products].sort((a, b) => a.rank - b.rank);

/** Returns the packages that lists show in this area: usual, small or bulk ones. */
function listedProducts(area: AreaType | undefined): Product[] {
  const kind = area === AreaType.Small_Lot ? 'small' : area === AreaType.SeniorPackaging ? 'bulk' : undefined;
  return productsByRank.filter(
    (product) =>
      (kind ? product.package.kind === kind : product.listed) &&
      !(product.discontinued || product.onlyForYou || product.embargo || product.imitation),
  );
}

/** Returns the tests of a condition with their names. Tests of attributes are named by the attribute's id. */
function testsOf(condition: Condition, call: Call): [about: string, test: ProductTest][] {
  const { areaType, categoryId, keyword, promotionType, supplierName } = condition;
  const tests: Record<string, ProductTest | false | undefined> = {
    area: AREA_TESTS[areaType ?? 0],
    category: !!categoryId && (({ categories }) => categories.some(({ id }) => id === Number(categoryId))),
    keyword: !!keyword?.trim() && keywordTest(keyword),
    promotion: !!promotionType && (({ deal }) => deal?.kind === promotionType),
    supplier: !!supplierName && !condition.supplierId?.length && (({ supplier }) => supplier.name === supplierName),
    storefront: !!condition.isSelected && (({ selected }) => selected),
    mainShop: condition.productType === 1 && (({ selected }) => !selected),
    premium: !!condition.isPremium && (({ premium }) => premium),
    stock: !!condition.inStore && (({ stock }) => stock > 0),
    stars: !!condition.fiveStarProduct && (({ star }) => !!star && star >= 4),
    price: priceTest(condition, call),
    discount: discountTest(condition),
    protection: protections.find(({ id }) => id === condition.protectionType)?.test,
  };
  for (const { id, test } of offerKinds) tests[`offer ${id}`] = !!condition.propertyOffers?.includes(id) && test;
  for (const [attribute, ids] of Object.entries(chosenValues(condition))) {
    tests[attribute] = ids.length > 0 && (({ values }) => ids.includes(values[Number(attribute)]));
  }
  return Object.entries(tests).filter((entry): entry is [string, ProductTest] => !!entry[1]);
}

/** Returns the chosen value ids by attribute id. Suppliers are one of the attributes. */
export const chosenValues = ({
  propertyValues,
  propertyValueGroups,
  supplierId,
}: Condition): Record<string, number[]> => ({
  ...propertyValues,
  ...propertyValueGroups,
  ...(supplierId && { [SUPPLIER_PROPERTY_ID]: supplierId }),
});

function priceTest({ minprice, maxprice }: Condition, call: Call): ProductTest | false {
  const [least, most] = [minprice || 0, maxprice || Infinity];
  if (!least && most === Infinity) return false;
  return (product) => {
    const price = displayAmount(priceFor(product, call), call.currency);
    return price >= least && price <= most;
  };
}

function discountTest({ discountType, startDiscount, endDiscount }: Condition): ProductTest | false {
  if (discountType == null && startDiscount == null && endDiscount == null) return false;
  const [from, to] = DISCOUNT_RANGES[discountType ?? -1] ?? [startDiscount ?? 0, endDiscount ?? 100];
  return ({ deal }) => !!deal && deal.percent >= from && deal.percent <= to;
}
