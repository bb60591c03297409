import type { WishListDir, WishListHomeEntry, WishListProductsResult } from '../../src/app/core/records/wish-list';
import { type Call, type Routes, withState } from '../call';
import { pictureUrl } from '../catalogue/base-products';
import { productCard } from '../catalogue/card';
import { categoryFilters, filterProducts } from '../catalogue/filters';
import { pageOf } from '../catalogue/paging';
import { productById } from '../catalogue/products';
import { moveToFront, type WishList, without } from '../catalogue/saved-items';

const savedItems = ({ state, owner }: Call) => state.savedItems.of(owner);
const productsOf = ({ productIds }: WishList) => productIds.flatMap((id) => productById(id) ?? []);
const imagesOf = (list: WishList) => productsOf(list).map(({ pictures }) => ({ image: pictureUrl(pictures[0]) }));
const listRecord = ({ id, name, description, isPublic, isDefault }: WishList): WishListDir => ({
  id,
  name,
  description,
  isPublic,
  isDefault: !!isDefault,
});

const success = withState('Success');
const failure = withState('SystemError');
const nameExists = withState('NameExists');

/** Adds products to the wish lists with these ids or, if the request has a name instead, to a new list with this name. */
export function addToLists(call: Call, dirIds = '') {
  const { dirName } = call.query;
  const created = dirName && savedItems(call).createList(dirName.trim());
  if (dirName && !created) return nameExists;
  const lists = created ? [created] : dirIds.split(',').flatMap((id) => savedItems(call).listById(id) ?? []);
  if (!lists.length) return failure;
  for (const list of lists) list.productIds = moveToFront(call.body, list.productIds);
  return created ? { ...success, message: JSON.stringify({ dirId: created.id, dirName: created.name }) } : success;
}

export const wishlistRoutes: Routes = {
  'POST wishlist/addToWishListApp/:owner': (call) => addToLists(call, call.query['dirIds']),
  // Preselects the lists that contain all products, otherwise the first list.
  'POST wishlist/wishListDirs/:owner/:exclude': (call) => {
    const { wishLists } = savedItems(call);
    const holding = wishLists.filter(({ productIds }) => call.body.every((id: number) => productIds.includes(id)));
    const chosen = holding.length ? holding : [wishLists[0]];
    return wishLists.map((list): WishListDir => ({
      ...listRecord(list),
      image: imagesOf(list)[0]?.image ?? '',
      check: chosen.includes(list),
    }));
  },
  'GET wishlist/wishListAddLog/:owner/:kind': () => success,
  'GET wishlist/wishListDirHome/:customer/:page': (call) =>
    pageOf(savedItems(call).wishLists, call.params['page'], (list): WishListHomeEntry => ({
      wishListDir: listRecord(list),
      products: imagesOf(list).slice(0, 5),
      productCount: list.productIds.length,
    })),
  'POST wishlist/createWishListDir/:customer': (call) => {
    const { dirName, description, isPublic } = call.query;
    return savedItems(call).createList(dirName.trim(), description, isPublic === 'true') ? success : nameExists;
  },
  'POST wishlist/editWishListDir/:customer': (call) => {
    const { wishListDirId, dirName, description, isPublic } = call.query;
    const list = savedItems(call).listById(wishListDirId);
    if (!list) return failure;
    if (savedItems(call).isNameTaken(dirName, list)) return nameExists;
    Object.assign(list, { name: dirName.trim(), description, isPublic: isPublic === 'true' });
    return success;
  },
  'GET wishlist/delWishListDir/:customer/:list': (call) => {
    const list = savedItems(call).listById(call.params['list']);
    if (!list || list.isDefault) return failure;
    savedItems(call).wishLists = savedItems(call).wishLists.filter((other) => other !== list);
    return success;
  },
  'GET wishlist/myWishListDir/:customer/:page': (call): WishListProductsResult => {
    const { categoryId, wishListDirId, pNameOrCode } = call.query;
    const list = savedItems(call).listById(wishListDirId);
    if (!list?.productIds.length) return { isEmptyWishList: true };
    const products = productsOf(list);
    return {
      page: pageOf(filterProducts(products, categoryId, pNameOrCode), call.params['page'], (each) =>
        productCard(each, call),
      ),
      catFilters: categoryFilters(products, call.lang),
    };
  },
  'GET wishlist/deleteProductFromWishList/:customer/:product': (call) => {
    const id = Number(call.params['product']);
    return { ...removeFromList([id], call.query['dirId'], call), data: [id] };
  },
  'POST wishlist/deleteBatchWishList/:customer/:list': (call) => removeFromList(call.body, call.params['list'], call),
  // restores products from the recycle bin
  'POST wishlist/batchAddToWishList': (call) => {
    const [list] = savedItems(call).wishLists;
    list.productIds = moveToFront(call.body, list.productIds);
    return success;
  },
};

function removeFromList(productIds: number[], listId: string, call: Call) {
  const list = savedItems(call).listById(listId);
  if (!list) return failure;
  list.productIds = without(productIds, list.productIds);
  return success;
}
