import Big from 'big.js';
import { roundHalfUp } from '../../../core/money/round';
import { CartLine } from '../../../core/records/cart';
import { Currency } from '../../../core/records/session';
import { isFree } from '../../../shared/price/price-rules';

/** Credits in the customer's currency. */
export interface Credits {
  coupons: readonly { couponValue: number }[];
  /** 0 if the customer doesn't want to use the cash balance. */
  cash: number;
}

/** Returns what is left to pay after the credits, rounded and at least 0. All amounts are in the customer's currency. */
export function leftToPay(total: number, { coupons, cash }: Credits, { scale }: Currency): number {
  const creditTotal = coupons.reduce((sum, { couponValue }) => sum.plus(couponValue), Big(Math.max(0, cash)));
  const rest = Big(total).minus(creditTotal);
  return rest.gt(0) ? roundHalfUp(rest, scale).toNumber() : 0;
}

export interface LinePrice {
  /** Price of a package, in the customer's currency. */
  now: number;
  dropUsd: number;
}

/**
 * Returns the price of a package in the customer's currency, and by how many US dollars the whole line has become cheaper
 * since it was added.
 * @param priceFactor factor for the prices of a big order, such as 0.95. Only used if the line has no higher discount.
 */
export function linePrice(line: CartLine, priceFactor: number | null | undefined, { rate }: Currency): LinePrice {
  const { price, qty, firstJoinPrice = 0, whetherReducePrice, reducePrice = 0 } = line;
  if (!priceFactor || price.salePrice == null) return { now: price.now, dropUsd: whetherReducePrice ? reducePrice : 0 };
  const percent = Math.min(100 - (price.discount ?? 0), Big(priceFactor).times(100).toNumber());
  const packageUsd = isFree(line)
    ? Big(0)
    : roundHalfUp(roundHalfUp(Big(price.salePrice), 4).times(percent).div(100), 2);
  const dropUsd = Big(firstJoinPrice).minus(roundHalfUp(packageUsd.times(qty), 2));
  return { now: packageUsd.times(rate).toNumber(), dropUsd: Math.max(0, dropUsd.toNumber()) };
}
