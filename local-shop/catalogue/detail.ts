import type {
  ProductDetailDataResult,
  ProductDetailOtherDataResult,
  ProductDetailOtherResult,
  ProductDetailResult,
  ProductSpecification,
  PromotionState,
  RatingPrice,
  SmallDetailResult,
} from '../../src/app/core/records/product-detail';
import { AreaType } from '../../src/app/core/search/area-type';
import type { Call } from '../call';
import { QUANTITY_DISCOUNTS } from '../cart/discounts';
import { dateIn } from '../dates';
import { discountRecordsFor } from '../programmes/shipping-discounts';
import { isTranslated, translate, translateAttribute, translateProductName, translateUnit } from '../translations';
import { baseProducts, pictureUrl } from './base-products';
import { productCard } from './card';
import { categoryById } from './categories';
import { photosOf, questionsOf, reviewsOf } from './customer-content';
import { DealKind } from './deal';
import { displayAmount } from './money';
import type { Product } from './product';
import { productByPicture } from './products';
import { bargains, boughtWith, firstCards, recentlyViewed, similarTo } from './recommend';
import { findProducts } from './search';
import { isMix } from './tags';
import { variantsOf } from './variants';

/** Responses for the product page and the quick view. */

const MEMBER_DISCOUNTS = [
  { name: 'Silver', off: 3 },
  { name: 'Gold', off: 5 },
  { name: 'Platinum', off: 6 },
  { name: 'Diamond', off: 8 },
];

const COUNTRY_OF_ORIGIN: Record<string, string> = {
  'Czech Glass': 'Czech Republic',
  Lampwork: 'India',
  'Round Gemstones': 'India',
  'Wood Beads': 'Portugal',
};

/** Returns the first part of the product page. Adds the product to the browsing history. */
export function productDetailRecord(product: Product, call: Call): ProductDetailResult {
  // the request has no visitor id, so take it from the session
  const { state, owner, session } = call;
  state.savedItems.of(owner ?? session.visitor).addViews([{ productId: product.id, day: dateIn(0) }]);
  const pictures = product.pictures.map(pictureUrl);
  return {
    product: productCard(product, call),
    images: pictures,
    originalImges: pictures,
    countryEmbargoProduct: product.embargo,
  };
}

export function quickViewRecord(product: Product, call: Call): SmallDetailResult {
  const pictures = product.pictures.map(pictureUrl);
  return {
    product: productCard(product, call),
    images: pictures,
    originalImges: pictures,
    ...promotionOf(product, call),
    ...variantsOf(product, call),
  };
}

/** @param replaces id of a removed product that was requested and is replaced by this one, otherwise 0 */
export function productDetailOtherRecord(product: Product, replaces: number, call: Call): ProductDetailOtherResult {
  const { supplier, deal, premium, reviews, minOrder } = product;
  const video = product.pictures.length > 2;
  return {
    product: { totalReview: reviews, minOrder },
    repeatProduct: replaces > 0 ? productCard(product, call) : undefined,
    productSpecification: specificationOf(product, call),
    amazonDescList: premium ? bulletsOf(product) : undefined,
    needStockNotice: !call.state.savedItems.of(call.owner).stockNotices.has(product.id),
    ...promotionOf(product, call),
    prprices: deal ? [] : MEMBER_DISCOUNTS.map((level) => ratingPrice(product, level, call)),
    featuredReviews: reviewsOf(product, call.lang).slice(0, 3),
    productQuestions: questionsOf(product, call.state.savedItems.of(call.owner), call.lang),
    descImages: product.pictures.slice(1).map(pictureUrl),
    readyTime: premium,
    randomColor: isMix(product),
    videoUrl: video ? `{films}/video/${product.id}` : undefined,
    videoLocation: video ? 3 : undefined,
    description: descriptionOf(product, call.lang),
    url: `https://www.example.com/p/${product.code}`,
    supplierInfo: { title: supplier.name, image: pictureUrl(supplier.banner) },
    supplierProducts: firstCards(findProducts({ supplierName: supplier.name }, call), call, [product]),
    ...variantsOf(product, call),
  };
}

export function productDetailListsRecord(product: Product, call: Call): ProductDetailDataResult {
  const [department] = product.categories;
  const inDepartment = (condition: object) =>
    firstCards(findProducts({ categoryId: department.id, ...condition }, call), call, [product]);
  return {
    similarProducts: firstCards(similarTo(product, call), call, [product]),
    recentlyVieweds: firstCards(recentlyViewed(call), call, [product]),
    closeoutProducts: firstCards(bargains(call, department.id), call, [product]),
    alsoBoughtProducts: firstCards(boughtWith(product, call), call),
    hotSellProducts: inDepartment({ sort: 11 }),
    specialProducts: firstCards(call.customer ? bargains(call) : [], call, [product]),
    categoryNewProducts: inDepartment({ areaType: AreaType.NewArrivals }),
  };
}

/** Returns delivery times, customer photos, shipping discounts and a project for the product page. */
export function productDetailExtrasRecord(
  product: Product,
  categoryId: number,
  call: Call,
): ProductDetailOtherDataResult {
  const rank = findProducts({ categoryId, sort: 11 }, call).indexOf(product) + 1;
  return {
    deliveryNames: [{ receiveDays: '7-12' }, { receiveDays: '5-8', freeDuty: true }, { receiveDays: '18-35' }],
    productImages: photosOf(product, call.state.savedItems.of(call.owner)),
    shippingDiscounts: product.weight > 1000 ? [] : discountRecordsFor(call),
    sellRaking: rank > 0 && rank <= 20 ? rank : undefined,
    showCategoryName: translate(categoryById(categoryId)?.name ?? '', call.lang),
    tagText: projectBlock(product, call.lang),
  };
}

function promotionOf({ deal, finished }: Product, { customer }: Call): PromotionState {
  return {
    rating: customer?.rating?.name,
    closeOut: deal?.kind === DealKind.Clearance,
    promoteType: deal?.kind,
    promoteSeconds: deal?.seconds ?? 0,
    batchWholeOffPromote: finished ? undefined : QUANTITY_DISCOUNTS[0],
  };
}

const ratingPrice = (
  { usd }: Product,
  { name, off }: (typeof MEMBER_DISCOUNTS)[0],
  { currency }: Call,
): RatingPrice => ({
  ratingName: name,
  salePrice: displayAmount(usd * (1 - off / 100), currency),
  offDiscount: off,
});

function specificationOf({ base, size, categories }: Product, { lang }: Call): ProductSpecification {
  const { colour, material, shape, properties } = base;
  const isMetal = /Plated|Antique/.test(base.name);
  const length = size ?? properties['Size'] ?? properties['Length'];
  return {
    size: length,
    sizeEn: length,
    material: translateAttribute(material, lang),
    color: isMetal ? undefined : translateAttribute(colour.name, lang),
    platedColor: isMetal ? translateAttribute(colour.name, lang) : undefined,
    shape: translateAttribute(shape, lang),
    usage: translate(base.kind === 'finished' ? 'Ready to wear' : 'Jewelry making, crafts', lang),
    countryOfManufacture: translate(COUNTRY_OF_ORIGIN[categories[1].name] ?? 'China', lang),
    classification: translate(categories.at(-1)!.name, lang),
    pattern: properties['Pattern'] && translate(properties['Pattern'], lang),
    treatment: properties['Finish'] && translate(properties['Finish'], lang),
  };
}

/** Returns the properties that the table on the product page has no row for. */
const detailsOf = ({ base }: Product) =>
  Object.entries(base.properties).filter(([name]) => !['Size', 'Finish', 'Pattern'].includes(name));

const bulletsOf = (product: Product) => [
  `${product.base.material}, chosen by hand`,
  ...detailsOf(product).map(([name, value]) => `${name}: ${value}`),
  `Package of ${product.package.qty} ${translateUnit(product.base.unit, product.package.qty, 'en')}`,
];

const DEPARTMENT_DESCRIPTIONS: Record<string, string> = {
  'Glass Beads': 'Clear color that changes with the light. Lovely in bracelets, earrings and sun catchers.',
  'Gemstone Beads': 'Cut from natural stone, so every strand has a pattern of its own.',
  Pearls: 'A soft luster that goes with silver as well as with gold. Knot them, and they last for decades.',
  'Crystal & Rhinestones': 'Sharp facets for everything that may sparkle, from earrings to evening wear.',
  'Seed Beads': 'Even in size and hole, for weaving, loom work and embroidery.',
  'Acrylic & Clay Beads': 'Light, cheerful and made for small hands, names and summer bracelets.',
  'Wood & Shell Beads': 'Warm to the touch and light enough for long necklaces and macrame.',
  'Charms & Pendants': 'A small thing that makes a piece yours. The loop fits all usual jump rings.',
  'Jewelry Findings': 'The part that nobody notices until it fails. These hold.',
  'Chain, Cord & Wire': 'Sold by length and cut in one piece.',
  'Tools & Storage': 'Comfortable for a whole afternoon and precise where it counts.',
  'Packaging & Display': 'For gifts, markets and small shops. Arrives ready to fill.',
  'Finished Pieces': 'Made by hand from goods of our shop. Wear it, or sell it in yours.',
};

const descriptionOf = (product: Product, lang: string) => {
  const { categories, supplier } = product;
  const details = detailsOf(product)
    .filter((detail) => detail.every((text) => isTranslated(text, lang)))
    .map((detail) => `<li>${detail.map((text) => translate(text, lang)).join(': ')}</li>`);
  const praise = translate(DEPARTMENT_DESCRIPTIONS[categories[0].name], lang);
  return `<p>${praise}</p><ul>${details.join('')}</ul><p>${supplier.name}: ${translate(supplier.about, lang)}.</p>`;
};

/** Returns HTML about a piece that can be made with the product, with links to all materials. */
function projectBlock({ base }: Product, lang: string): string[] | undefined {
  const piece = baseProducts.find(({ made_with }) => made_with?.includes(base.file));
  if (!piece) return undefined;
  const { Level: level, Time: time } = piece.properties;
  const parts = piece.made_with!.map(productByPicture).map(({ id, name, pictures }) => {
    const link = JSON.stringify({ cond: null, appUrl: `${id}`, url: '', searchCondType: 3 }).replaceAll('"', '&quot;');
    return `<p class="canClick" json-data="${link}"><img src="${pictureUrl(pictures[0])}" width="64" height="64" alt=""> ${translateProductName(name, lang)}</p>`;
  });
  return [
    `<h3>${translate('Make it yourself: {0}', lang, translateProductName(piece.name, lang))}</h3><img src="${pictureUrl(piece.file)}" width="100%" alt="">`,
    `<p>${translate('{0}, {1}. You need:', lang, translate(level, lang), time)}</p>${parts.join('')}`,
  ];
}
