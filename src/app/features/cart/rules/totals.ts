import Big from 'big.js';
import { roundHalfUp } from '../../../core/money/round';
import { CartLine } from '../../../core/records/cart';
import { Currency } from '../../../core/records/session';
import { isFree } from '../../../shared/price/price-rules';

/** What pays along, in the customer's currency. */
export interface Credits {
  coupons: readonly { couponValue: number }[];
  /** The cash balance, 0 when the customer keeps it. */
  cash: number;
}

/** What is left to pay for the ticked lines, in the customer's currency: what the shop asks, less coupons and cash. */
export function leftToPay(asked: number, { coupons, cash }: Credits, { scale }: Currency): number {
  const paid = coupons.reduce((sum, { couponValue }) => sum.plus(couponValue), Big(Math.max(0, cash)));
  const due = Big(asked).minus(paid);
  return due.gt(0) ? roundHalfUp(due, scale).toNumber() : 0;
}

export interface LinePrice {
  /** One package, in the customer's currency. */
  now: number;
  /** By how many US dollars the line has become cheaper since it joined the cart. */
  dropUsd: number;
}

/**
 * What a line costs when the order is a big one and pays only the part `fraction` of the prices. The line's own discount
 * counts instead where it is the better one. Without a fraction the shop's price stands.
 */
export function linePrice(line: CartLine, fraction: number | null | undefined, { rate }: Currency): LinePrice {
  const { price, qty, firstJoinPrice = 0, whetherReducePrice, reducePrice = 0 } = line;
  if (!fraction || price.salePrice == null) return { now: price.now, dropUsd: whetherReducePrice ? reducePrice : 0 };
  const paid = Math.min(100 - (price.discount ?? 0), Big(fraction).times(100).toNumber());
  const unit = isFree(line) ? Big(0) : roundHalfUp(roundHalfUp(Big(price.salePrice), 4).times(paid).div(100), 2);
  const drop = Big(firstJoinPrice).minus(roundHalfUp(unit.times(qty), 2));
  return { now: unit.times(rate).toNumber(), dropUsd: Math.max(0, drop.toNumber()) };
}
