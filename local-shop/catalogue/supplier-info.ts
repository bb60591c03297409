/*
 * Builds the supplier profiles that the app shows, alone or as a ranking. The figures are computed
 * from the supplier's findable products at each call, and the ranking reuses the single profile
 * for every supplier.
 */
import type { SupplierInfo } from '../../src/app/core/records/supplier';
import type { Call } from '../call';
import { translate } from '../translations';
import { pictureUrl } from './base-products';
import { firstCards } from './recommend';
import { findProducts } from './search';
import { seededRandom } from './seeded-random';
import { type Supplier, suppliers } from './suppliers';

export function supplierInfo({ id, name, about, picture }: Supplier, call: Call): SupplierInfo {
  // The search leaves out discontinued, embargoed and similar products, so the count and sales
  // below don't include them.
  const goods = findProducts({ supplierName: name }, call);
  // Products without a star rating drop out here instead of lowering the average as zeros.
  const stars = goods.flatMap(({ star }) => star ?? []);
  return {
    supplierId: id,
    supplierName: name,
    entryImg: pictureUrl(picture),
    descriptionContent: translate(about, call.lang),
    productCount: goods.length,
    disSales: goods.reduce((sum, { sold }) => sum + sold, 0),
    averageStar: Number((stars.reduce((sum, star) => sum + star, 0) / stars.length).toFixed(1)),
    starCount: goods.reduce((sum, { reviews }) => sum + reviews, 0),
    likes: 40 + Math.floor(900 * seededRandom(`likes ${name}`)),
    showFavorite: call.state.savedItems.of(call.owner).favouriteSuppliers.has(id),
    products: firstCards(goods, call),
  };
}

/** Returns all suppliers by sales, or for order 2 by the age of their newest product. */
export function supplierRanking(order: number, call: Call): SupplierInfo[] {
  // Sort code 4 puts the lowest age first. Each supplier needs at least one findable product,
  // since the first result is read directly.
  const youngest = ({ name }: Supplier) => findProducts({ supplierName: name, sort: 4 }, call)[0].age;
  const infos = (order === 2 ? [...suppliers].sort((a, b) => youngest(a) - youngest(b)) : suppliers).map((each) =>
    supplierInfo(each, call),
  );
  if (order !== 2) infos.sort((a, b) => b.disSales - a.disSales);
  // Numbered after sorting, so num is the place in the ranking, starting at 0.
  return infos.map((info, num) => ({ ...info, num }));
}
