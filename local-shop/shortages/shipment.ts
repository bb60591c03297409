import type { Call } from '../call';
import type { Bill } from '../cart';
import { productById } from '../catalogue';
import { type Order, type OrderLine, readyOf } from '../orders';
import { type ShippingOption, shippingOptionsFor, taxesOn } from '../shipping';

/** Goods that are sent in one parcel, with its costs. */
export interface Shipment {
  lines: OrderLine[];
  bill: Bill;
  options: ShippingOption[];
  /** The chosen shipping method. Undefined if it isn't available for these goods. */
  option?: ShippingOption;
  taxes: { vat: number; gst: number; duty: number };
  coupon: number;
  total: number;
}

export const cents = (usd: number) => Math.round(usd * 100) / 100;
const sum = (amounts: number[]) => cents(amounts.reduce((all, usd) => all + usd, 0));

const partOfLine = (line: OrderLine, qty: number): OrderLine[] =>
  qty && !line.isCancelled ? [{ ...line, qty, packingFee: cents((line.packingFee * qty) / line.qty) }] : [];

export const readyLinesOf = (order: Order): OrderLine[] =>
  order.lines.flatMap((line) => partOfLine(line, readyOf(line, order)));
/** Returns the missing part of each line. */
export const missingLinesOf = (order: Order): OrderLine[] =>
  order.lines.flatMap((line) => partOfLine(line, line.qty - readyOf(line, order)));

export const worthOf = (lines: OrderLine[]): number => sum(lines.map(({ qty, price }) => qty * price));

/**
 * Calculates the costs of a parcel.
 * @param coupon largest discount by coupon, in US dollars
 */
export function shipmentOf(
  order: Order,
  lines: OrderLine[],
  deliveryId: number | undefined,
  call: Call,
  coupon = order.coupon?.usd ?? 0,
): Shipment {
  const bill = billFor(lines);
  const options = lines.length ? shippingOptionsFor(bill, order.address, call) : [];
  const option = options.find(({ method, isPoBox }) => method.id === deliveryId && !isPoBox);
  return withTaxes({ lines, bill, options, option, coupon: Math.min(coupon, bill.goods) }, order, option?.fee ?? 0);
}

/**
 * Calculates the taxes and the total of a parcel.
 * @param freight shipping fee that the customer pays. The shop may pay a part of the full fee.
 */
export function withTaxes(shipment: Omit<Shipment, 'taxes' | 'total'>, order: Order, freight: number): Shipment {
  const { bill, option, coupon } = shipment;
  const { customs } = order;
  const taxes = taxesOn({
    country: order.address.countryId!,
    method: option?.method.id ?? 0,
    freeDuty: !!option?.method.freeDuty,
    goods: bill.goods,
    coupon,
    freight,
    declaredGoods: bill.goods,
    declaredFreight: customs.isFreightTaxed ? freight : 0,
    hasCode: !!customs.mainCode,
    hasVatNumber: !!customs.secondCode,
  });
  return { ...shipment, taxes, total: sum([bill.total, option?.fee ?? 0, ...Object.values(taxes), -coupon]) };
}

function billFor(lines: OrderLine[]): Bill {
  const goods = worthOf(lines);
  const packing = sum(lines.map(({ packingFee }) => packingFee));
  return {
    lines: lines.map((line) => ({
      line,
      product: productById(line.productId)!,
      packagePrice: line.price,
      sum: cents(line.qty * line.price),
    })),
    packages: lines.reduce((all, { qty }) => all + qty, 0),
    goods,
    packing,
    total: sum([goods, packing]),
    weight: lines.reduce((grams, { productId, qty }) => grams + qty * productById(productId)!.weight, 0),
    discount: 0,
  };
}
