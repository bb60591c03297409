import type { CustomerPhoto } from '../../src/app/core/records/requests';
import type { BrandListResult } from '../../src/app/core/records/supplier';
import { type Call, Refusal, type Routes, withState } from '../call';
import { pictureUrl } from '../catalogue/base-products';
import { productCard } from '../catalogue/card';
import { likesOf, photosOf, questionsOf, reviewsOf } from '../catalogue/customer-content';
import {
  productDetailExtrasRecord,
  productDetailListsRecord,
  productDetailOtherRecord,
  productDetailRecord,
  quickViewRecord,
} from '../catalogue/detail';
import { productByCode } from '../catalogue/keyword';
import { productList } from '../catalogue/list';
import { pageOf } from '../catalogue/paging';
import type { Product } from '../catalogue/product';
import { productById } from '../catalogue/products';
import { boughtWith, firstCards, recentlyViewed, similarTo, youMayLike } from '../catalogue/recommend';
import { moveToFront, without } from '../catalogue/saved-items';
import { sizeGuide } from '../catalogue/size-guide';
import { supplierInfo, supplierRanking } from '../catalogue/supplier-info';
import { suppliers } from '../catalogue/suppliers';
import { variantsOf } from '../catalogue/variants';
import { dateIn } from '../dates';
import { translate } from '../translations';

/*
 * Examples for all kinds of responses. The search is real, so other keywords work, too.
 *
 * | keyword of product/list     | answer                                                           |
 * |-----------------------------|------------------------------------------------------------------|
 * | turquoise                   | more than a page                                                 |
 * | turqoise                    | products for the corrected keyword                               |
 * | cherry                      | few products with recommendations                                |
 * | anklet                      | one product in the list                                          |
 * | unicorn                     | nothing                                                          |
 * | GB00301                     | the product with this code, opened at once                       |
 * | GB04211                     | the replacement for a discontinued product                       |
 * | clearance                   | a redirect to another list, also for the name of a supplier      |
 *
 * | condition of product/list   | answer                                                           |
 * |-----------------------------|------------------------------------------------------------------|
 * | any without keyword         | advertisements among the products                                |
 * | areaType 45, supplierName   | a supplier's products with the supplier above them               |
 *
 * | product page                | shows                                                            |
 * |-----------------------------|------------------------------------------------------------------|
 * | Czech glass, round, Emerald | all rows of variants, further views, a video                     |
 * | Jewelry glue, 25 pcs        | may not be shown in the customer's country                       |
 * | Smiley beads, 500 pcs       | an imitation brand                                               |
 */

const savedItems = ({ state, owner }: Call) => state.savedItems.of(owner);
const success = withState('Success');
const failure = withState('SystemError');

function requestedProduct({ params, query }: Call): Product {
  const found = productById(params['id'] ?? query['productId']);
  if (!found) throw new Refusal(404);
  return found;
}

const cards = (list: Product[], page: string | undefined, call: Call) =>
  pageOf(list, page, (each) => productCard(each, call));
const productsByIds = (ids: number[]) => ids.flatMap((id) => productById(id) ?? []);

const listRoutes: Routes = {
  'POST product/list': (call) => productList(call.body, call),
  'GET product/tooFewResults': (call) => {
    const found = productById(call.query['fewProductId']);
    return firstCards(found ? similarTo(found, call) : youMayLike(call), call, found && [found]);
  },
  'POST product/loadHomeAlsolike/:page': (call) =>
    cards(youMayLike(call, Number(call.query['categoryId'])), call.params['page'], call),
  'GET product/getRecentlyVieweds': (call) => firstCards(recentlyViewed(call), call),
  'POST product/unAvailableProductSimilar': (call) => {
    const missing = productById(call.body.productId);
    return { status: !!missing, products: missing && firstCards(similarTo(missing, call), call, [missing]) };
  },
  'POST product/newCartData': (call) => {
    const inCart = productsByIds(call.body);
    return {
      favoritesProducs: firstCards(
        productsByIds(savedItems(call).wishLists.flatMap(({ productIds }) => productIds)),
        call,
        inCart,
      ),
      recentlyVieweds: firstCards(recentlyViewed(call), call, inCart),
      alsoBoughtProducts: firstCards(inCart.length ? boughtWith(inCart[0], call) : [], call, inCart),
      likeProducts: firstCards(youMayLike(call), call, inCart),
    };
  },
};

const detailRoutes: Routes = {
  'GET product/newDetail/:id': (call) => productDetailRecord(requestedProduct(call), call),
  'GET product/newDetailOther/:id': (call) =>
    productDetailOtherRecord(requestedProduct(call), Number(call.query['rePid'] ?? 0), call),
  'GET product/newDetailData': (call) => productDetailListsRecord(requestedProduct(call), call),
  'GET product/newDetailOtherData': (call) =>
    productDetailExtrasRecord(requestedProduct(call), Number(call.query['categoryId']), call),
  'GET product/smallDetail': (call) => quickViewRecord(requestedProduct(call), call),
  'GET product/componentProducts': (call) => variantsOf(requestedProduct(call), call),
  'GET product/toSizeOfGuide': (call) => sizeGuide(call.query['size'], /Ring|Hoop/.test(requestedProduct(call).name)),
  'GET product/inStockNotice': (call) => {
    savedItems(call).stockNotices.add(requestedProduct(call).id);
    return { ...success, data: false };
  },
};

const customerContent: Routes = {
  'GET product/getFeaturedReviews': (call) =>
    pageOf(reviewsOf(requestedProduct(call), call.lang), call.query['currentPage'], (each) => each, 10),
  'GET product/getQuestionList': (call) =>
    pageOf(
      questionsOf(requestedProduct(call), savedItems(call), call.lang),
      call.query['currentPage'],
      (each) => each,
      10,
    ),
  'POST product/requestMoreInformation': (call) => {
    const { category, comments } = call.query;
    if (!call.customer || !category) return failure;
    savedItems(call).questions.unshift({
      productId: requestedProduct(call).id,
      question: comments ?? category,
      customerName: call.customer.firstName,
      createDate: dateIn(0),
      answer: 'We will answer within two working days.',
    });
    return success;
  },
  'GET product/getImageList': (call) =>
    pageOf(photosOf(requestedProduct(call), savedItems(call)), call.query['currentPage'], (each) => each, 10),
  'GET product/saveLikeImage': (call) => {
    const photo = Number(call.query['customerImageId']);
    const { likedPhotos } = savedItems(call);
    if (likedPhotos.has(photo)) return { ...success, data: 0 };
    likedPhotos.add(photo);
    return { ...success, data: likesOf(photo) + 1 };
  },
  // other customers would see the photos after a review, which never happens here
  'POST product/saveImageList': (call) => {
    const { customer, body, state, query } = call;
    const pictures = (body as CustomerPhoto[]).map(({ imgName }) => state.savedItems.uploadedPhotos.get(imgName));
    if (!customer || !pictures.length || pictures.includes(undefined)) return failure;
    const customerName = query['anonymous'] === '1' ? 'Anonymous' : customer.firstName;
    for (const picture of pictures) {
      const address = `data:image/jpeg;base64,${picture}`;
      const photo = { id: state.newId(), imageName: address, bigImageName: address, likeCount: 0, isMyLike: false };
      savedItems(call).ownPhotos.unshift({ ...photo, customerName, productId: requestedProduct(call).id });
    }
    return success;
  },
  'POST product/checkOtherMaterials': ({ body }) => ({
    ...success,
    data: body.flatMap((text: string) => text.split(/\s+/)).filter((code: string) => code && !productByCode(code)),
  }),
};

/** Stores an uploaded photo and returns its key. */
async function keepPhoto({ body, query, state }: Call): Promise<string> {
  const key = `${state.newId()}-${query['fileName']}`;
  state.savedItems.uploadedPhotos.set(key, (await body.file.toBuffer()).toString('base64'));
  return key;
}

const uploadRoutes: Routes = {
  'POST payment/uploadImg': keepPhoto,
  'POST ticket/upload': keepPhoto,
};

const recycleBinRoutes: Routes = {
  'GET product/getRecycleBinCartProducts': (call) =>
    cards(productsByIds(savedItems(call).cartBin), call.query['page'], call),
  'GET product/getRecycleBinWishProducts': (call) =>
    cards(productsByIds(savedItems(call).wishListBin), call.query['page'], call),
  'POST product/addRecycleBinWish': (call) => {
    savedItems(call).wishListBin = moveToFront(call.body, savedItems(call).wishListBin);
    return success;
  },
  'POST product/deleteCartRecycleBin': (call) => {
    savedItems(call).cartBin = without(call.body, savedItems(call).cartBin);
    return success;
  },
  'POST product/deleteWishRecycleBin': (call) => {
    savedItems(call).wishListBin = without(call.body, savedItems(call).wishListBin);
    return success;
  },
  'GET product/getWishIdNames': (call) => ({ ...success, data: productCard(requestedProduct(call), call).wishIdNames }),
  'GET product/getWishLists': (call) => ({ ...success, data: productCard(requestedProduct(call), call).wishIdNames }),
  // state 1 if a product is not in a wish list yet
  'POST product/showAddWishList': (call) => {
    const isKept = (id: number) => savedItems(call).listsWith(id).length > 0;
    return { state: call.body.every(isKept) ? 0 : 1 };
  },
};

const supplierRoutes: Routes = {
  'GET product/getBrandList': (call) => {
    const { page, sort } = call.query;
    const data: BrandListResult = {
      supplierInfo: {
        image: pictureUrl('banner-gemstones.webp'),
        title: translate('Makers you can count on', call.lang),
        description: translate('Ranked by what our customers order again.', call.lang),
      },
      data: pageOf(supplierRanking(Number(sort), call), page, (each) => each, 10),
    };
    return { ...success, data };
  },
  'GET product/getBrandsFavorite': (call) => {
    const favourites = suppliers.filter(({ id }) => savedItems(call).favouriteSuppliers.has(id));
    return pageOf(favourites, call.query['page'], (each) => supplierInfo(each, call), 10);
  },
  'GET product/addToBrandsFavorite': (call) => {
    savedItems(call).favouriteSuppliers.add(Number(call.query['supplierId']));
    return success;
  },
  'POST product/deleteBrandsFavorite': (call) => {
    for (const id of call.body) savedItems(call).favouriteSuppliers.delete(id);
    return success;
  },
};

export const productRoutes: Routes = {
  ...listRoutes,
  ...detailRoutes,
  ...customerContent,
  ...uploadRoutes,
  ...recycleBinRoutes,
  ...supplierRoutes,
};
