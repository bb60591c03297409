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
import { BY_QUANTITY } from '../cart/discounts';
import { dateIn } from '../dates';
import { discountsFor } from '../programmes/shipping-offers';
import { canSay, say, sayFact, sayName, sayUnit } from '../speech';
import { card } from './card';
import { category } from './categories';
import { DealKind } from './deal';
import { goods, pictureUrl } from './goods';
import { isMix } from './marks';
import { displayAmount } from './money';
import type { Product } from './product';
import { pictured } from './products';
import { bargains, boughtWith, recentlyViewed, similarTo, strip } from './recommend';
import { find } from './search';
import { variantsOf } from './variants';
import { photosOf, questionsOf, reviewsOf } from './voices';

/** The answers that make up the product page and the quick view. */

const LEVELS = [
  { name: 'Silver', off: 3 },
  { name: 'Gold', off: 5 },
  { name: 'Platinum', off: 6 },
  { name: 'Diamond', off: 8 },
];

const MANUFACTURE: Record<string, string> = {
  'Czech Glass': 'Czech Republic',
  Lampwork: 'India',
  'Round Gemstones': 'India',
  'Wood Beads': 'Portugal',
};

export function detail(product: Product, call: Call): ProductDetailResult {
  // the request doesn't name a visitor, whom the shop knows by the cookie
  const { state, owner, session } = call;
  state.shelves.of(owner ?? session.visitor).look([{ productId: product.id, day: dateIn(0) }]);
  const pictures = product.pictures.map(pictureUrl);
  return {
    product: card(product, call),
    images: pictures,
    originalImges: pictures,
    countryEmbargoProduct: product.embargo,
  };
}

export function smallDetail(product: Product, call: Call): SmallDetailResult {
  const pictures = product.pictures.map(pictureUrl);
  return {
    product: card(product, call),
    images: pictures,
    originalImges: pictures,
    ...promotionOf(product, call),
    ...variantsOf(product, call),
  };
}

/** `replaces` is the id of a removed product that the caller had asked for. */
export function detailOther(product: Product, replaces: number, call: Call): ProductDetailOtherResult {
  const { supplier, deal, premium, reviews, minOrder } = product;
  const video = product.pictures.length > 2;
  return {
    product: { totalReview: reviews, minOrder },
    repeatProduct: replaces > 0 ? card(product, call) : undefined,
    productSpecification: specificationOf(product, call),
    amazonDescList: premium ? bulletsOf(product) : undefined,
    needStockNotice: !call.state.shelves.of(call.owner).stockNotices.has(product.id),
    ...promotionOf(product, call),
    prprices: deal ? [] : LEVELS.map((level) => ratingPrice(product, level, call)),
    featuredReviews: reviewsOf(product, call.lang).slice(0, 3),
    productQuestions: questionsOf(product, call.state.shelves.of(call.owner), call.lang),
    descImages: product.pictures.slice(1).map(pictureUrl),
    readyTime: premium,
    randomColor: isMix(product),
    videoUrl: video ? `{films}/video/${product.id}` : undefined,
    videoLocation: video ? 3 : undefined,
    description: descriptionOf(product, call.lang),
    url: `https://www.example.com/p/${product.code}`,
    supplierInfo: { title: supplier.name, image: pictureUrl(supplier.banner) },
    supplierProducts: strip(find({ supplierName: supplier.name }, call), call, [product]),
    ...variantsOf(product, call),
  };
}

export function detailData(product: Product, call: Call): ProductDetailDataResult {
  const [department] = product.categories;
  const inDepartment = (condition: object) =>
    strip(find({ categoryId: department.id, ...condition }, call), call, [product]);
  return {
    similarProducts: strip(similarTo(product, call), call, [product]),
    recentlyVieweds: strip(recentlyViewed(call), call, [product]),
    closeoutProducts: strip(bargains(call, department.id), call, [product]),
    alsoBoughtProducts: strip(boughtWith(product, call), call),
    hotSellProducts: inDepartment({ sort: 11 }),
    specialProducts: strip(call.customer ? bargains(call) : [], call, [product]),
    categoryNewProducts: inDepartment({ areaType: AreaType.NewArrivals }),
  };
}

export function detailOtherData(product: Product, categoryId: number, call: Call): ProductDetailOtherDataResult {
  const rank = find({ categoryId, sort: 11 }, call).indexOf(product) + 1;
  return {
    deliveryNames: [{ receiveDays: '7-12' }, { receiveDays: '5-8', freeDuty: true }, { receiveDays: '18-35' }],
    productImages: photosOf(product, call.state.shelves.of(call.owner)),
    shippingDiscounts: product.weight > 1000 ? [] : discountsFor(call),
    sellRaking: rank > 0 && rank <= 20 ? rank : undefined,
    showCategoryName: say(category(categoryId)?.name ?? '', call.lang),
    tagText: projectBlock(product, call.lang),
  };
}

function promotionOf({ deal, finished }: Product, { customer }: Call): PromotionState {
  return {
    rating: customer?.rating?.name,
    closeOut: deal?.kind === DealKind.Clearance,
    promoteType: deal?.kind,
    promoteSeconds: deal?.seconds ?? 0,
    batchWholeOffPromote: finished ? undefined : BY_QUANTITY[0],
  };
}

const ratingPrice = ({ usd }: Product, { name, off }: (typeof LEVELS)[0], { currency }: Call): RatingPrice => ({
  ratingName: name,
  salePrice: displayAmount(usd * (1 - off / 100), currency),
  offDiscount: off,
});

function specificationOf({ good, size, categories }: Product, { lang }: Call): ProductSpecification {
  const { colour, material, shape, properties } = good;
  const isMetal = /Plated|Antique/.test(good.name);
  const length = size ?? properties['Size'] ?? properties['Length'];
  return {
    size: length,
    sizeEn: length,
    material: sayFact(material, lang),
    color: isMetal ? undefined : sayFact(colour.name, lang),
    platedColor: isMetal ? sayFact(colour.name, lang) : undefined,
    shape: sayFact(shape, lang),
    usage: say(good.kind === 'finished' ? 'Ready to wear' : 'Jewelry making, crafts', lang),
    countryOfManufacture: say(MANUFACTURE[categories[1].name] ?? 'China', lang),
    classification: say(categories.at(-1)!.name, lang),
    pattern: properties['Pattern'] && say(properties['Pattern'], lang),
    treatment: properties['Finish'] && say(properties['Finish'], lang),
  };
}

/** Details that the specification table has no row for. */
const detailsOf = ({ good }: Product) =>
  Object.entries(good.properties).filter(([name]) => !['Size', 'Finish', 'Pattern'].includes(name));

const bulletsOf = (product: Product) => [
  `${product.good.material}, chosen by hand`,
  ...detailsOf(product).map(([name, value]) => `${name}: ${value}`),
  `Package of ${product.package.qty} ${sayUnit(product.good.unit, product.package.qty, 'en')}`,
];

const PRAISE: Record<string, string> = {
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
    .filter((detail) => detail.every((text) => canSay(text, lang)))
    .map((detail) => `<li>${detail.map((text) => say(text, lang)).join(': ')}</li>`);
  const praise = say(PRAISE[categories[0].name], lang);
  return `<p>${praise}</p><ul>${details.join('')}</ul><p>${supplier.name}: ${say(supplier.about, lang)}.</p>`;
};

/** A piece that can be made with the good, and links to all that it takes. */
function projectBlock({ good }: Product, lang: string): string[] | undefined {
  const piece = goods.find(({ made_with }) => made_with?.includes(good.file));
  if (!piece) return undefined;
  const { Level: level, Time: time } = piece.properties;
  const parts = piece.made_with!.map(pictured).map(({ id, name, pictures }) => {
    const link = JSON.stringify({ cond: null, appUrl: `${id}`, url: '', searchCondType: 3 }).replaceAll('"', '&quot;');
    return `<p class="canClick" json-data="${link}"><img src="${pictureUrl(pictures[0])}" width="64" height="64" alt=""> ${sayName(name, lang)}</p>`;
  });
  return [
    `<h3>${say('Make it yourself: {0}', lang, sayName(piece.name, lang))}</h3><img src="${pictureUrl(piece.file)}" width="100%" alt="">`,
    `<p>${say('{0}, {1}. You need:', lang, say(level, lang), time)}</p>${parts.join('')}`,
  ];
}
