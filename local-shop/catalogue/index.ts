/**
 * The shop's catalogue: some 3,500 products, the same at each start. Other routes look products up with `product` or
 * `find` and describe them with `card`; prices, VIP discounts, currencies and wish hearts are settled there.
 */
export { banners, type Banner } from './banners';
export { card, fullPrice, leastOf, percentFor, priceFor } from './card';
export { categories, category, type Category } from './categories';
export { DealKind, type Deal } from './deal';
export { pictureUrl } from './goods';
export { displayAmount, partOf } from './money';
export type { Product } from './product';
export { familyOf, pictured, product, products } from './products';
export { bargains, boughtBefore, mayLike, onlyForYou, recentlyViewed, strip } from './recommend';
export { catFilters, narrow } from './narrow';
export { pageOf } from './paging';
export { find, type Condition } from './search';
export { onTop, without, type Shelf } from './shelves';
export { supplier, suppliers } from './suppliers';
