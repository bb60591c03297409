import { OrderStatus } from '../../src/app/core/records/order-status';
import type { GiftCardOrderRequest } from '../../src/app/core/records/rewards';
import type { ApiResult } from '../../src/app/core/response-state';
import type { Account, Address } from '../accounts';
import type { Call } from '../call';
import { dateIn } from '../dates';
import { onStatusReached, type Order, setStatus, statusOf } from '../orders';
import type { ShopState } from '../state';
import { translate } from '../translations';

const AMERICA = 103;
const HOUR_MS = 3_600_000;
const GIFT_CARD_VALID_DAYS = 3650;

/** Returns the value of the requested gift card in US dollars, or nothing if the shop doesn't sell it. */
function requestedUsd({ productCode, qty }: GiftCardOrderRequest): number | undefined {
  const [, amount] = /^GIFTCARD(DIY|[1-5]0{1,2})$/.exec(productCode) ?? [];
  const usd = Number(amount === 'DIY' ? qty : amount);
  return usd > 0 && usd < 10_000 && Number.isInteger(usd) ? usd : undefined;
}

/** Places an order for a gift card. State 0 means success; other states have a message. */
export function orderGiftCard({ state, customer, currency, lang, body }: Call): ApiResult<string> {
  const request: GiftCardOrderRequest = body;
  const { sendToUser, fromUser, sendToEmail, sendDate } = request;
  const usd = requestedUsd(request);
  if (!customer || !usd || !sendToUser || !fromUser || !sendToEmail?.includes('@')) {
    return { state: 1, message: translate('This gift card cannot be ordered', lang) };
  }
  const order: Order = { ...createGiftCardOrder(state, customer, usd), currency };
  onStatusReached(order, {
    [OrderStatus.Preparing]: () => finishOnSendDate(sendDate, order),
    [OrderStatus.Finished]: () => deliverGiftCard(state, sendToEmail, usd),
  });
  state.orders.add(order);
  return { state: 0, data: order.id };
}

/** Finishes the order when the requested day begins in the shop. Without a chosen day, the app sends the current time. */
function finishOnSendDate(day: string, order: Order): void {
  if (statusOf(order) !== OrderStatus.Preparing) return;
  if (day.includes('T') || day <= dateIn(0)) setStatus(order, OrderStatus.Finished);
  else setTimeout(() => finishOnSendDate(day, order), HOUR_MS).unref();
}

/** Adds the gift card to the account with this email address, or keeps it until there is one. */
function deliverGiftCard(state: ShopState, email: string, usd: number): void {
  const card = {
    code: `GIFT${state.newId()}`,
    terms: { giftCardUsd: usd, minGoodsUsd: 0, validDays: GIFT_CARD_VALID_DAYS },
  };
  const key = email.toLowerCase();
  const known = state.byEmail(email);
  if (known) known.coupons.push(card);
  else state.unclaimedGiftCards.set(key, [...(state.unclaimedGiftCards.get(key) ?? []), card]);
}

function createGiftCardOrder(state: ShopState, customer: Account, usd: number): Omit<Order, 'currency'> {
  const { id: customerId, firstName, lastName, addresses } = customer;
  // customers who only buy gift cards may have no address
  const defaultAddress: Address = { id: 0, firstName, lastName, countryId: AMERICA, addressType: 'NormalAddress' };
  const address = addresses[0] ?? defaultAddress;
  return {
    id: state.orders.newNumber(),
    customerId,
    lines: [],
    address,
    billAddress: address,
    shipping: { deliveryId: 0, name: 'E-mail', workingDays: '0', freeDuty: false, weight: 0 },
    customs: { goodsValue: usd, freightValue: 0 },
    costs: { goods: usd, packing: 0, shipping: 0, vat: 0, gst: 0, duty: 0, otherTaxes: 0 },
    payments: [],
    history: [{ status: OrderStatus.Pending, at: new Date() }],
    isGiftCard: true,
  };
}
