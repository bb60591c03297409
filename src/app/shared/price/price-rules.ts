import { MoneyUtils } from '../../core/money/money-utils';
import { multiply } from '../../core/money/multiply';
import { PriceStep, ProductCard } from '../../core/records/product-card';
import { ClientInfo } from '../../core/session/client-info';

/**
 * Which price a product shows. The customer's batch discount decides: 1 to 99 is a percentage off (batch mode), 100 the
 * VIP price, everything else plain. Amounts are in the display currency.
 */

/** What the rules need to know of the session. */
export type Buyer = Pick<ClientInfo, 'batchDiscount' | 'customer' | 'currency' | 'isOvertimePaymentSwitch'>;

const VIP_BATCH_DISCOUNT = 100;
const isBatch = ({ batchDiscount }: Buyer) => batchDiscount > 0 && batchDiscount < VIP_BATCH_DISCOUNT;
const isVip = ({ batchDiscount }: Buyer) => batchDiscount === VIP_BATCH_DISCOUNT;
/** Free products cost nothing at quantity 1; an absent quantity is 1. */
const isGift = (product: ProductCard, qty?: number) => !!product.isFreeProduct && (qty || 1) === 1;
/** Below 1 for VIP levels. */
const multiplier = ({ customer }: Buyer) => customer?.rating?.discount ?? 1;

/** The price that cards and product pages show. With `usePriceNow` (replacements) a batch discount doesn't count. */
export function getFinalPrice(
  product: ProductCard,
  usePriceNow = false,
  qty?: number,
  buyer: Buyer = ClientInfo.instance,
): number {
  const { price, oldPrice } = product;
  if (isGift(product, qty)) return 0;
  if (isBatch(buyer)) {
    if (usePriceNow) return price.now;
    if (oldPrice && oldPrice.discount > buyer.batchDiscount) return oldPrice.now ?? price.now;
    return getNowPrice(product, price.newOld, buyer.batchDiscount, buyer);
  }
  return (isVip(buyer) ? oldPrice?.now : undefined) ?? price.now;
}

/** The price under a percentage discount; members get their own multiplier at the VIP price and on products only for them. */
export function getNowPrice(
  product: ProductCard,
  base?: number,
  discount?: number,
  buyer: Buyer = ClientInfo.instance,
): number {
  const { now, newOld, oldUsd } = product.price;
  if (!base || !discount) return newOld ?? now;
  const forMembers = buyer.customer && (discount === VIP_BATCH_DISCOUNT || product.base.isOnlyForYou);
  const factor = forMembers ? multiplier(buyer) : (100 - discount) / 100;
  // without the dollar price the base is in the display currency already
  return oldUsd
    ? MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(buyer.currency, multiply(oldUsd, factor))
    : multiply(base, factor);
}

/** The percentage on the discount badge; nothing and 0 show none. */
export function getNewBatchDiscount(
  product: ProductCard,
  discount: number,
  usePriceNow = false,
  qty?: number,
  buyer: Buyer = ClientInfo.instance,
): number | undefined {
  const { base, price, oldPrice } = product;
  if (isGift(product, qty) || base.display === false) return undefined;
  const promotionDiscount = price.promotion ? price.discount : undefined;
  if (!isBatch(buyer)) {
    if (!isVip(buyer) || !oldPrice) return promotionDiscount;
    return oldPrice.promotion ? oldPrice.discount : undefined;
  }
  if (usePriceNow) return promotionDiscount;
  if (oldPrice && oldPrice.discount > buyer.batchDiscount) return oldPrice.discount;
  if (base.isOnlyForYou) return undefined;
  return price.now === 0 ? 100 : discount;
}

/** The struck price of cards. */
export function getOldPrice({ price }: ProductCard, buyer: Buyer = ClientInfo.instance): number | null {
  if (isBatch(buyer)) return price.newOld ?? null;
  return price.promotion ? (price.old ?? null) : null;
}

/** The struck price of the product page and the quick view. */
export function getOldDetailPrice({ price }: ProductCard, buyer: Buyer = ClientInfo.instance): number | null {
  if (isBatch(buyer)) return price.newOld ?? null;
  if (!buyer.batchDiscount) return price.old ?? null;
  return price.promotion || multiplier(buyer) < 1 ? (price.newOld ?? null) : null;
}

/** The quantity tier that applies; a quantity below the first tier gets the first. */
export function getCurrentPriceStep({ price }: ProductCard, qty: number): PriceStep | null {
  if (!price.step?.length) return null;
  const tiers = [...price.step].sort((a, b) => a.num - b.num);
  return tiers.findLast(({ num }) => num <= qty) ?? tiers[0];
}

/** Whether a cart line costs nothing. */
export function isFree(product?: Partial<ProductCard> | null): boolean {
  const price = product?.price;
  if (!price) return false;
  return price.step ? price.step.length > 0 && price.step[0].now <= 0 : price.now <= 0;
}

/** The quantity must be got in first. Premium goods are got in by the batch. */
export function isPreOrder({ stockQty = 0, base }: Partial<ProductCard>, qty: number): boolean {
  return qty > stockQty || (base?.isPremium ? stockQty < (base.minBatchQty ?? 0) : stockQty === 0);
}

/** Whether the pre-order note shows for this quantity. */
export function shouldShowPreOrder(
  product: Partial<ProductCard>,
  qty: number,
  buyer: Buyer = ClientInfo.instance,
): boolean {
  return !!product.base && buyer.isOvertimePaymentSwitch && isPreOrder(product, qty);
}
