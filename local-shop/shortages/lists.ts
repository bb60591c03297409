import type {
  ReplacementCard,
  ReplacementHeadInfo,
  ReplacementTotals,
  ShortOfStockData,
} from '../../src/app/core/records/replacement';
import type { Call } from '../call';
import { displayAmount, percentOf, type Product, productCard } from '../catalogue';
import { type Order, type OrderLine, readyOf } from '../orders';
import { orderItemRecord } from './items';
import { missingLinesOf, worthOf } from './shipment';
import { shortageChoicesOf, SUBSTITUTE_DISCOUNT_PERCENT, substitutesOf } from './substitutes';

/** Records of the missing goods and their possible substitutes, in the customer's currency. */

/** Returns the price of the lines without discounts, in US dollars. */
export const fullPriceOf = (lines: OrderLine[]) => worthOf(lines.map((line) => ({ ...line, price: line.fullPrice })));

export function substituteTotalsRecord(order: Order, call: Call): ReplacementTotals {
  const lines = substitutesOf(order, call);
  const full = fullPriceOf(lines);
  return {
    replacementPrice: displayAmount(full, call.currency),
    replacementRedemptionPrice: displayAmount(full - worthOf(lines), call.currency),
    cartCount: lines.length,
  };
}

/** Returns the totals shown above the lists of substitutes. */
export const replacementHeadRecord = (order: Order, call: Call): ReplacementHeadInfo => ({
  ...substituteTotalsRecord(order, call),
  sumShortStockAmount: displayAmount(worthOf(missingLinesOf(order)), call.currency),
  replacementDiscount: SUBSTITUTE_DISCOUNT_PERCENT,
});

/** Returns a product for the app with the discount for substitutes. */
export function substituteCard(found: Product, order: Order, call: Call): ReplacementCard {
  const record = productCard(found, call);
  const { price } = record;
  // apply the discount in US dollars, as the order does, to get the same rounding
  const usd = productCard(found, { ...call, currency: { ...call.currency, rate: 1, scale: 2 } }).price;
  const off = (amount: number) => displayAmount(percentOf(amount, 100 - SUBSTITUTE_DISCOUNT_PERCENT), call.currency);
  return {
    ...record,
    price: {
      ...price,
      now: off(usd.now),
      old: price.now,
      promotion: true,
      discount: SUBSTITUTE_DISCOUNT_PERCENT,
      lastTips: false,
      step: price.step?.map((step, i) => ({ ...step, now: off(usd.step![i].now), old: step.now })),
    },
    oldPrice: undefined,
    replaceCartQty: shortageChoicesOf(order).substitutes.find(({ productId }) => productId === found.id)?.qty,
  };
}

const PAGE_SIZE = 10;

/** Returns a page of the order lines with missing goods. */
export function missingItemsRecord(order: Order, call: Call): ShortOfStockData {
  const lines = order.lines.filter((line) => !line.isCancelled && readyOf(line, order) < line.qty);
  const currentPage = Number(call.query['currentPage']) || 1;
  const { sumShortStockAmount, replacementPrice, replacementRedemptionPrice } = replacementHeadRecord(order, call);
  return {
    orderItems: {
      data: lines.slice((currentPage - 1) * PAGE_SIZE, currentPage * PAGE_SIZE).map((line) => {
        const item = orderItemRecord(line, order, call);
        const [productPrice, salePrice] = [item.productPrice, item.salePrice].map((usd) =>
          displayAmount(usd, call.currency),
        );
        return { ...item, productPrice, salePrice };
      }),
      page: { currentPage, pageCount: Math.ceil(lines.length / PAGE_SIZE) },
    },
    sumShortStockAmount,
    replacementPrice,
    replacementRedemptionPrice,
  };
}
