import { AreaType } from '../../../../core/search/area-type';
import { SearchCond } from '../../../../core/search/search-cond';

/** Default titles of the kinds of lists, to be translated. */
const AREA_NAMES: Partial<Record<AreaType, string>> = {
  [AreaType.BestSellers]: 'Best Sellers',
  [AreaType.NewArrivals]: 'New Arrivals',
  [AreaType.New]: 'New Arrivals',
  [AreaType.MixProducts]: 'Mixed Products',
  [AreaType.Promotion]: 'Promotion',
  [AreaType.FixedPriceDeals]: '$5 Sales',
  [AreaType.FixedPriceDeals3]: '$3 Sales',
  [AreaType.Small_Lot]: 'Small Lot',
  [AreaType.SeniorPackaging]: 'Senior Packaging',
  [AreaType.Closeout]: 'Big Sale',
  [AreaType.Sale]: 'Sale',
  [AreaType.Premium]: 'Premium',
};

/** Returns the default title of a list, not yet translated, or an empty text. */
export const areaName = ({ areaType }: SearchCond): string => AREA_NAMES[areaType ?? 0] ?? '';

/** Lists of a single brand or supplier. */
const BRAND_AREAS = [AreaType.Brands, AreaType.BrandsQuorbel, AreaType.BrandsVindreth, AreaType.BrandsMakuna];
const BEST_SELLING_SORT = 11;
const DISCOUNT_SORT = 10;

/**
 * Adds the fields that the server requires and a link may lack. The list of a brand always starts with its best sellers. If
 * `sort` is null, the server uses the list's own order.
 */
export function fillDefaults(query: SearchCond): void {
  const { areaType } = query;
  // 8: best match
  if (!('sort' in query)) Object.assign(query, { sort: 8 });
  if (!('page' in query)) Object.assign(query, { page: 1 });
  query.categoryId ??= 0;
  const isBestSellers = areaType === AreaType.BestSellers && !query.sort;
  if (isBestSellers || (areaType && BRAND_AREAS.includes(areaType))) query.sort = BEST_SELLING_SORT;
}

/** Returns the sort orders that the list offers, as keys of `SORT_LABELS`. */
export function sortCodes({ areaType, promotionType }: SearchCond): number[] {
  const isBrand = areaType && BRAND_AREAS.includes(areaType) && areaType !== AreaType.BrandsMakuna;
  const codes = isBrand ? [BEST_SELLING_SORT, 4, 1, 2] : [8, 4, BEST_SELLING_SORT, 1, 2];
  return promotionType === 19 ? [...codes, DISCOUNT_SORT] : codes;
}

/** Whether the products show their rank: only in a best-seller list without filters, sorted by sales. */
export const isRanking = (query: SearchCond): boolean =>
  query.areaType === AreaType.BestSellers && query.sort === BEST_SELLING_SORT && !isFiltered(query);

/** Whether any filter is set, apart from the category and the storefront. */
export function isFiltered(query: SearchCond): boolean {
  const { minprice, maxprice, discountType, startDiscount, endDiscount, supplierId, supplierListName } = query;
  const chosen = [
    query.propertyValueObjs,
    query.propertyValueGroupObjs,
    query.propertyOfferObjs,
    query.propertyOffers,
    supplierId && supplierListName,
  ];
  return (
    !!(minprice || maxprice || query.inStore || query.fiveStarProduct || query.protectionType) ||
    // `discountType` 0 is a valid choice: all products on sale
    [discountType, startDiscount, endDiscount].some((value) => value != null) ||
    chosen.some((list) => !!list?.length)
  );
}
