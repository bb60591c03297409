import Big from 'big.js';
import { MoneyUtils } from '../../core/money/money-utils';
import { roundHalfUp } from '../../core/money/round';
import { PriceStep, ProductCard } from '../../core/records/product-card';
import { ClientInfo } from '../../core/session/client-info';

/**
 * The customer for whom a price is calculated, in their currency. A `batchDiscount` from 1 to 99 is the customer's own
 * percentage off, 100 means the VIP price, and 0 the plain price.
 */
export type Buyer = Pick<ClientInfo, 'batchDiscount' | 'customer' | 'currency' | 'isOvertimePaymentSwitch'>;

const VIP_BATCH_DISCOUNT = 100;
const hasBatchDiscount = ({ batchDiscount }: Buyer) => batchDiscount > 0 && batchDiscount < VIP_BATCH_DISCOUNT;
const hasVipPrice = ({ batchDiscount }: Buyer) => batchDiscount === VIP_BATCH_DISCOUNT;
/** From quantity 2 on, all packages of a free gift are charged. */
const isFreeGift = (product: ProductCard, qty?: number) => !!product.isFreeProduct && (qty || 1) === 1;
/** Part of the price to pay at the buyer's VIP level, such as 0.95. */
const levelFactor = ({ customer }: Buyer) => customer?.rating?.discount ?? 1;

/**
 * Returns the price of one package for this buyer.
 * @param isReplacement ignores the customer discount
 * @param qty only matters for a free gift, which is charged from quantity 2 on
 */
export function getFinalPrice(
  product: ProductCard,
  isReplacement = false,
  qty?: number,
  buyer: Buyer = ClientInfo.instance,
): number {
  const { price, oldPrice: usualPrice } = product;
  if (isFreeGift(product, qty)) return 0;
  if (hasBatchDiscount(buyer)) {
    if (isReplacement) return price.now;
    if (usualPrice && usualPrice.discount > buyer.batchDiscount) return usualPrice.now ?? price.now;
    return getNowPrice(product, price.newOld, buyer.batchDiscount, buyer);
  }
  return (hasVipPrice(buyer) ? usualPrice?.now : undefined) ?? price.now;
}

/**
 * Returns `fullPrice` after `discount`, in the buyer's currency. If one of them is missing, returns the price without the
 * buyer's own discount. Products that are only offered to this customer get the discount of their VIP level instead.
 * @param fullPrice if the product also has this price in US dollars (`oldUsd`), that is converted instead
 * @param discount percentage, or 100 for that of the buyer's VIP level
 */
export function getNowPrice(
  product: ProductCard,
  fullPrice?: number,
  discount?: number,
  buyer: Buyer = ClientInfo.instance,
): number {
  const { now, newOld, oldUsd } = product.price;
  if (!fullPrice || !discount) return newOld ?? now;
  const hasLevelDiscount = buyer.customer && (discount === VIP_BATCH_DISCOUNT || product.base.isOnlyForYou);
  const factor = hasLevelDiscount ? levelFactor(buyer) : (100 - discount) / 100;
  // half a cent is rounded up, as in the cart
  const reduced = (amount: number) => roundHalfUp(Big(amount).times(factor), 2).toNumber();
  return oldUsd ? MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(buyer.currency, reduced(oldUsd)) : reduced(fullPrice);
}

/**
 * Returns the percentage on the discount badge of a product: that of a promotion, or the customer discount if it is
 * higher. Products that are offered only to this customer don't show the customer discount. 0 or undefined means no badge.
 * @param batchDiscount the customer discount
 * @param isReplacement ignores `batchDiscount`
 * @param qty only matters for a free gift, which has no badge at quantity 1
 */
export function getNewBatchDiscount(
  product: ProductCard,
  batchDiscount: number,
  isReplacement = false,
  qty?: number,
  buyer: Buyer = ClientInfo.instance,
): number | undefined {
  const { base, price, oldPrice: usualPrice } = product;
  // `display` is false for products that are not sold
  if (isFreeGift(product, qty) || base.display === false) return undefined;
  const promotionDiscount = price.promotion ? price.discount : undefined;
  if (!hasBatchDiscount(buyer)) {
    if (!hasVipPrice(buyer) || !usualPrice) return promotionDiscount;
    return usualPrice.promotion ? usualPrice.discount : undefined;
  }
  if (isReplacement) return promotionDiscount;
  if (usualPrice && usualPrice.discount > buyer.batchDiscount) return usualPrice.discount;
  if (base.isOnlyForYou) return undefined;
  return price.now === 0 ? 100 : batchDiscount;
}

/** Returns the old price that a card shows crossed out, or null if there is none. */
export function getOldPrice({ price }: ProductCard, buyer: Buyer = ClientInfo.instance): number | null {
  if (hasBatchDiscount(buyer)) return price.newOld ?? null;
  return price.promotion ? (price.old ?? null) : null;
}

/** Returns the old price that the product page and the quick view show crossed out, or null if there is none. */
export function getOldDetailPrice({ price }: ProductCard, buyer: Buyer = ClientInfo.instance): number | null {
  if (hasBatchDiscount(buyer)) return price.newOld ?? null;
  if (!buyer.batchDiscount) return price.old ?? null;
  return price.promotion || levelFactor(buyer) < 1 ? (price.newOld ?? null) : null;
}

/**
 * Returns the price tier for a quantity, or null if the product has no tiers. The first tier also applies to smaller
 * quantities.
 */
export function getCurrentPriceStep({ price }: ProductCard, qty: number): PriceStep | null {
  if (!price.step?.length) return null;
  const tiers = [...price.step].sort((a, b) => a.num - b.num);
  return tiers.findLast(({ num }) => num <= qty) ?? tiers[0];
}

/** Whether a cart line costs nothing. False if its price is missing. */
export function isFree(product?: Partial<ProductCard> | null): boolean {
  const price = product?.price;
  if (!price) return false;
  return price.step ? price.step.length > 0 && price.step[0].now <= 0 : price.now <= 0;
}

/**
 * Whether the stock is too small, so that the shop must order the product from its supplier first. For premium products, a
 * stock below `minBatchQty` is always too small.
 */
export function isPreOrder({ stockQty = 0, base }: Partial<ProductCard>, qty: number): boolean {
  return qty > stockQty || (base?.isPremium ? stockQty < (base.minBatchQty ?? 0) : stockQty === 0);
}

/** Whether the product is marked as a pre-order. The server can turn these marks off. */
export function shouldShowPreOrder(
  product: Partial<ProductCard>,
  qty: number,
  buyer: Buyer = ClientInfo.instance,
): boolean {
  return !!product.base && buyer.isOvertimePaymentSwitch && isPreOrder(product, qty);
}
