import type { CreateOrderRequest, CreateOrderResult } from '../../src/app/core/records/checkout';
import { OrderStatus } from '../../src/app/core/records/order-status';
import { ResponseState } from '../../src/app/core/response-state';
import type { Account, Address } from '../accounts';
import type { Call } from '../call';
import { type Bill, billOf, unavailableReason } from '../cart';
import { displayAmount, fullPrice, productById } from '../catalogue';
import { couponWorth, isUsableFor, isValidCoupon, redeemCoupon } from '../coupons';
import { rewardOrder } from '../discovery/tasks';
import { packingFee } from '../packing';
import { type ShippingOption, shippingOptionsFor, taxesOn } from '../shipping';
import { dueOf, type Order, type OrderLine, pay, payWithCash, statusOf } from './order';
import { registerStatusEffects } from './status-effects';

export interface Addresses {
  address: Address;
  billAddress: Address;
}

/** Places an order for the selected cart lines. If the amounts have changed, asks the app to reload the checkout. */
export function placeOrder(call: Call, customer: Account, addresses: Addresses): CreateOrderResult {
  const { state } = call;
  const request: CreateOrderRequest = call.body;
  const ids = request.zvOtherInfo.checkedItemIds;
  const bill = billOf(call, ids);
  if (!bill.lines.length) return { state: ResponseState.OrderBackToCart };
  const hasSoldOut = state.cart(call.owner).some((line) => ids.includes(line.id) && unavailableReason(line, call));
  const option = shippingOptionsFor(bill, addresses.address, call).find(
    ({ method, isPoBox }) => method.id === request.zvShippingInfo?.shippingId && !isPoBox,
  );
  const order = option && draftOrder(call, customer, bill, option, addresses);
  if (hasSoldOut || !order || !matchesShownAmounts(order, call)) return { state: ResponseState.ReloadCheckout };

  state.orders.add(order);
  takeFromCart(call, bill);
  applyCredits(order, customer, request);
  rewardOrder(customer, order.id);
  const isExpressPaid = request.paymentMethodNonce ? payWithPaypal(order, call) : undefined;
  return {
    state: responseStateOf(order, isExpressPaid),
    // formatted as in English: "26,051,001"
    message: Number(order.id).toLocaleString('en-US'),
    cartNum: state.cart(customer.id).length,
    batchDiscount: customer.batchDiscount,
  };
}

function responseStateOf(order: Order, isExpressPaid: boolean | undefined): ResponseState {
  if (isExpressPaid === false) return ResponseState.PayPalExpressError;
  return statusOf(order) === OrderStatus.Pending ? ResponseState.OrderToPay : ResponseState.OrderPaid;
}

/** Creates the order, but doesn't store it yet. */
function draftOrder(call: Call, customer: Account, bill: Bill, option: ShippingOption, addresses: Addresses): Order {
  const { state, currency, body } = call;
  const { zvInvoiceInfo: invoice, zvOtherInfo: other }: CreateOrderRequest = body;
  const { method, fee } = option;
  const usd = (amount = 0) => Math.round((100 * amount) / currency.rate) / 100;
  const coupon = findValidCoupon(customer, other.couponCode);
  const couponUsd = coupon && isUsableFor(coupon, bill.goods) ? couponWorth(coupon, bill.goods) : 0;
  const { vat, gst, duty } = taxesOn({
    country: addresses.address.countryId!,
    method: method.id,
    freeDuty: !!method.freeDuty,
    goods: bill.goods,
    coupon: couponUsd,
    freight: fee,
    declaredGoods: usd(invoice?.goodsValue),
    declaredFreight: invoice?.includeShippingFee ? invoice.freightValue : 0,
    hasCode: !!invoice?.vatCode,
    hasVatNumber: !!invoice?.anotherCPFCode,
  });
  const order: Order = {
    id: state.orders.newNumber(),
    customerId: customer.id,
    currency,
    lines: linesOf(bill, other.checkedItemIds),
    ...structuredClone(addresses),
    shipping: {
      deliveryId: method.id,
      name: method.name,
      workingDays: method.days,
      freeDuty: !!method.freeDuty,
      weight: bill.weight,
      isFree: option.isFree,
      rebate: option.rebate,
      vipRebate: option.vipRebate,
      overWeightFee: option.overWeightFee,
      undiscountedFee: option.undiscountedFee,
    },
    customs: {
      goodsValue: usd(invoice?.goodsValue),
      freightValue: invoice?.freightValue ?? 0,
      isFreightTaxed: invoice?.includeShippingFee,
      companyName: invoice?.companyName,
      mainCode: invoice?.vatCode,
      secondCode: invoice?.anotherCPFCode,
      entityName: invoice?.entityName,
    },
    costs: { goods: bill.goods, packing: bill.packing, shipping: fee, vat, gst, duty, otherTaxes: 0 },
    coupon: couponUsd ? { code: coupon!.code, usd: Math.min(bill.goods, couponUsd) } : undefined,
    payments: [],
    history: [{ status: OrderStatus.Pending, at: new Date() }],
    comment: invoice?.orderComments,
  };
  registerStatusEffects(order, customer, state.accounts);
  return order;
}

function linesOf({ lines, gift }: Bill, ids: number[]): OrderLine[] {
  const ordered = lines.map(({ line, product: found, packagePrice }) => ({
    id: line.id,
    productId: line.productId,
    qty: line.qty,
    price: packagePrice,
    fullPrice: fullPrice(found, line.qty),
    packingFee: packingFee(line),
    packing: line.packing,
    // some products take longer than promised
    readyDays: found.premium ? 8 + (found.id % 3) * 5 : undefined,
  }));
  if (!gift || !ids.includes(gift.id)) return ordered;
  const { id, productId } = gift;
  const free = { price: 0, fullPrice: productById(productId)!.usd, packingFee: 0, isGift: true };
  return [...ordered, { id, productId, qty: 1, ...free }];
}

/** Whether shipping fee, taxes and coupon are still the amounts that the customer saw. */
function matchesShownAmounts({ id, costs, coupon }: Order, { body, currency }: Call): boolean {
  const { zvShippingInfo, zvInvoiceInfo, zvOtherInfo }: CreateOrderRequest = body;
  const shown = {
    shipping: zvShippingInfo?.shippingFee,
    vat: zvInvoiceInfo?.vatFee,
    gst: zvInvoiceInfo?.gstFee,
    // coupons only pay for goods
    coupon: displayAmount(Math.min(costs.goods, zvOtherInfo.couponValue ?? 0), currency),
  };
  const charged = { ...costs, coupon: coupon?.usd ?? 0 };
  return Object.entries(shown).every(([name, amount = 0]) => {
    const usd = charged[name as keyof typeof shown];
    // converting between currencies may lose a cent
    const isRight = Math.abs(displayAmount(usd, currency) - amount) <= 0.02 * Math.max(1, currency.rate);
    if (!isRight)
      console.warn(`local shop: order ${id} has ${name} ${usd} USD, the app says ${amount} ${currency.code}`);
    return isRight;
  });
}

/** Removes the ordered goods from the cart and from the stock. */
function takeFromCart({ state, owner }: Call, { lines, gift }: Bill): void {
  for (const { line, product: found } of lines) state.stock.set(found, Math.max(0, state.stock.of(found) - line.qty));
  const ordered = lines.map(({ line }) => line);
  state.carts.set(
    owner!,
    state.cart(owner).filter((line) => !ordered.includes(line)),
  );
  if (gift) state.gifts.delete(owner!);
}

/** Returns the valid coupon with this code. There may be a used one with the same code. */
const findValidCoupon = ({ coupons }: Account, wanted: string | undefined) =>
  coupons.find((coupon) => coupon.code === wanted && isValidCoupon(coupon));

/** Uses the coupon, gift cards and cash balance for the order. */
function applyCredits(order: Order, customer: Account, { zvOtherInfo, useCash }: CreateOrderRequest): void {
  const coupon = findValidCoupon(customer, order.coupon?.code);
  if (coupon) coupon.orderId = order.id;
  for (const card of customer.coupons.filter(({ code }) => zvOtherInfo.giftCodes?.split(',').includes(code))) {
    const usd = Math.min(dueOf(order), couponWorth(card, 0));
    if (!usd) continue;
    redeemCoupon(card, usd, order.id);
    pay(order, { by: 'GiftCard', usd, giftCardCode: card.code });
  }
  if (useCash) payWithCash(order, customer);
}

/** Pays with the PayPal approval from the cart page. Returns false if there is none. */
function payWithPaypal(order: Order, { state, body }: Call): boolean {
  const { paymentMethodNonce, payerID }: CreateOrderRequest = body;
  const approved = state.paypalOrders.get(paymentMethodNonce!);
  if (!approved?.payerID || approved.payerID !== payerID) return false;
  if (dueOf(order)) pay(order, { by: 'PayPal', usd: dueOf(order) });
  return true;
}

/** Whether the customer has another order with the same goods and address that is not sent yet. */
export function isDuplicate(call: Call, customer: Account, { address }: Addresses): boolean {
  const { lines } = billOf(call, call.body.zvOtherInfo.checkedItemIds);
  const keyOf = (goods: Pick<OrderLine, 'productId' | 'qty'>[]) =>
    goods
      .map(({ productId, qty }) => `${productId}×${qty}`)
      .sort()
      .join();
  const wanted = keyOf(lines.map(({ line }) => line));
  return call.state.orders
    .of(customer.id)
    .some(
      (order) =>
        statusOf(order) < OrderStatus.Sent &&
        order.address.id === address.id &&
        keyOf(order.lines.filter(({ isGift }) => !isGift)) === wanted,
    );
}
