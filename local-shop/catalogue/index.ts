/**
 * The catalogue of about 3,500 products, the same at each start. `productById` and `findProducts` return products,
 * `productCard` converts them for the app.
 */
export { banners, type Banner } from './banners';
export { productCard, minQtyOf, percentFor, priceFor } from './card';
export { categories, categoryById, type Category } from './categories';
export { DealKind, type Deal } from './deal';
export { pictureUrl } from './base-products';
export { displayAmount, fullPrice, percentOf } from './money';
export type { Product } from './product';
export { familyOf, productByPicture, productById, products } from './products';
export { bargains, boughtBefore, youMayLike, onlyForYou, recentlyViewed, firstCards } from './recommend';
export { categoryFilters, filterProducts } from './filters';
export { pageOf } from './paging';
export { findProducts, type Condition } from './search';
export { moveToFront, without, type SavedItems } from './saved-items';
export { supplierById, suppliers } from './suppliers';
