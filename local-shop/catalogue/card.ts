import type { PriceStep, ProductCard, ProductPrice } from '../../src/app/core/records/product-card';
import type { Call } from '../call';
import { isAlmostSoldOut } from '../cart/stock';
import { isNewcomer } from '../programmes/newcomers';
import { productTitle, translate, translateUnit } from '../translations';
import { pictureUrl } from './base-products';
import { DealKind } from './deal';
import { displayAmount, fullPrice, percentOf } from './money';
import type { Product } from './product';
import { familyOf } from './products';
import { isMix, tagsOf } from './tags';

const DAY_SECONDS = 86_400;

export const minQtyOf = ({ minOrder }: Product) => minOrder ?? 1;

type Buyer = Pick<Call, 'state' | 'customer'>;

/** Discount on selected products for customers without an order. */
const FIRST_ORDER_PERCENT_OFF = 20;

const promotionPercentOff = ({ deal, firstOrderDeal }: Product, buyer: Buyer): number =>
  deal?.percent ?? (firstOrderDeal && isNewcomer(buyer) ? FIRST_ORDER_PERCENT_OFF : 0);

/** Returns the percentage of the full price before the batch discount. A promotion replaces the VIP price. */
function percentBeforeBatchDiscount(product: Product, buyer: Buyer): number {
  const off = promotionPercentOff(product, buyer);
  return off ? 100 - off : (buyer.customer?.rating?.discount ?? 1) * 100;
}

/**
 * Returns which percentage of the full price this customer pays. The batch discount applies if it is better, except for
 * products that are only offered to this customer.
 */
export function percentFor(product: Product, buyer: Buyer): number {
  const { batchDiscount = 0 } = buyer.customer ?? {};
  const usual = percentBeforeBatchDiscount(product, buyer);
  return batchDiscount < 100 && !product.onlyForYou ? Math.min(usual, 100 - batchDiscount) : usual;
}

/** Returns this customer's price of one package, in US dollars. */
export const priceFor = (product: Product, buyer: Buyer, qty = 1): number =>
  percentOf(fullPrice(product, qty), percentFor(product, buyer));

/** Returns a product for the app, in the customer's language and currency. */
export function productCard(product: Product, call: Call): ProductCard {
  const { base, deal, categories, pictures } = product;
  const stock = call.state.stock.of(product);
  const [main] = pictures.map(pictureUrl);
  const usual = displayAmount(percentOf(product.usd, percentBeforeBatchDiscount(product, call)), call.currency);
  const lists = call.state.savedItems.of(call.owner).listsWith(product.id);
  const least = minQtyOf(product);
  const off = promotionPercentOff(product, call);
  return {
    base: {
      id: product.id,
      code: product.code,
      name: productTitle(product.name, call.lang),
      image: main,
      unitQty: product.package.qty,
      unit: translateUnit(base.unit, product.package.qty, call.lang),
      finalMinOrderQty: least,
      minBatchQty: product.premium ? 10 : 1,
      // limited products are not reordered when they are sold out
      display: !product.discontinued && call.state.stock.maxQtyOf(product) > 0,
      isOnlyForYou: product.onlyForYou,
      onlyForYouMinBatchQty: product.onlyForYou ? 2 : undefined,
      isImitationBrand: product.imitation,
      showCategoryName: translate(categories.at(-1)!.name, call.lang),
      isPremium: product.premium,
      isJeProduct: product.finished,
      jeMinBatchQty: product.finished ? least : undefined,
      categoryId: categories[0].id,
      categoryId2: categories[1].id,
      categoryId3: categories[2]?.id ?? 0,
      readyTime: product.premium ? 3 : 1,
      weight: product.weight,
      isSelected: product.selected,
      freightExcludeProduct: product.weight > 1000,
      smalllot: product.package.kind !== 'small' && familyOf(product).some((other) => other.package.kind === 'small'),
      mixProduct: isMix(product),
    },
    price: priceOf(product, call),
    oldPrice: { now: usual, discount: off, promotion: off > 0 },
    tag: tagsOf(product),
    star: product.star,
    totalReview: product.reviews,
    hasWish: lists.length > 0,
    wishIdNames: lists.map(({ id, name }) => [id, name]),
    minOrder: product.minOrder,
    newProduct: product.isNew,
    newProductDisplay: deal?.kind === DealKind.NewItems,
    newGuestDisplay: product.firstOrderDeal && isNewcomer(call),
    lowestPriceEver: !!deal && deal.percent >= 45,
    asLowAsPrice: lowestPieceText(product, call),
    isClearanceInventory: deal?.kind === DealKind.Clearance,
    isBindStock: isAlmostSoldOut(product),
    seeSizeColorOptions: familyOf(product).some((other) => other.base !== base),
    isFreeProduct: product.freeSample,
    smallImg: main,
    bigImg: main,
    stockQty: stock,
    p3StockQty: Math.floor(stock / 2),
  };
}

function priceOf(product: Product, call: Call): ProductPrice {
  const { usd, deal, tiers } = product;
  const show = (amount: number) => displayAmount(amount, call.currency);
  const isReduced = percentFor(product, call) < 100;
  const off = promotionPercentOff(product, call);
  return {
    now: show(priceFor(product, call)),
    old: off ? show(usd) : undefined,
    discount: off,
    promotion: off > 0,
    newOld: show(usd),
    oldUsd: usd,
    lastTips: !!deal?.seconds && deal.seconds < DAY_SECONDS,
    bigPromotion: !!deal && deal.percent >= 30,
    salePrice: show(priceFor(product, call)),
    step: tiers?.map(({ from, usd: full }, i): PriceStep => ({
      step: tiers[i + 1] ? `${from}-${tiers[i + 1].from - 1}` : `${from}+`,
      num: from,
      now: show(priceFor(product, call, from)),
      old: isReduced ? show(full) : 0,
    })),
  };
}

/** Returns the text "As low as … / pc" for large packages with tier prices. */
function lowestPieceText(product: Product, call: Call): string | undefined {
  const { tiers, package: pack, base } = product;
  if (!tiers || pack.qty < 50) return undefined;
  const piece = displayAmount(priceFor(product, call, Infinity) / pack.qty, { ...call.currency, scale: 2 });
  if (piece <= 0.01) return undefined;
  return translate('As low as {0} / {1}', call.lang)
    .replace('{0}', () => call.currency.sign + piece.toFixed(2))
    .replace('{1}', translateUnit(base.unit, 1, call.lang));
}
