/**
 * The shop's catalogue: some 3,500 products, the same at each start. Other routes look products up with `product` or
 * `find` and describe them with `card`; prices, VIP discounts, currencies and wish hearts are settled there.
 */
export { banners, type Banner } from './banners';
export { productCard, fullPrice, minQtyOf, percentFor, priceFor } from './card';
export { categories, category, type Category } from './categories';
export { DealKind, type Deal } from './deal';
export { pictureUrl } from './goods';
export { displayAmount, percentOf } from './money';
export type { Product } from './product';
export { familyOf, productByPicture, productById, products } from './products';
export { bargains, boughtBefore, youMayLike, onlyForYou, recentlyViewed, firstCards } from './recommend';
export { categoryFilters, filterProducts } from './filters';
export { pageOf } from './paging';
export { findProducts, type Condition } from './search';
export { moveToFront, without, type SavedItems } from './saved-items';
export { supplier, suppliers } from './suppliers';
