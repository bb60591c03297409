import { HttpRequest } from '@angular/common/http';
import { CreateOrderRequest } from '../app/core/records/checkout';
import { OrderStatus } from '../app/core/records/order-status';
import { PaymentType } from '../app/core/records/payment';
import { ShippingMethodsRequest } from '../app/core/records/requests';
import { ResponseState } from '../app/core/response-state';
import { ClientInfo } from '../app/core/session/client-info';

export interface Order {
  id: number;
  customerId: number;
  placedAt: number;
  address: number;
  billAddress: number;
  total: number;
  /** Ids of the cart lines in it. */
  lines: string;
  /** What the server has taken for it, in US dollars. It may count that later. */
  payments: { source: 'balance' | 'money'; usd: number; countedAt: number }[];
}

interface Account {
  id: number;
  address: number;
  billAddress: number;
  lines: { id: number; price: number }[];
  /** Cash balance in US dollars, before any order. */
  balance: number;
  orders: Order[];
}

/** What becomes of a payment. */
export interface Outcome {
  /** What the server says, or the company that takes the money. */
  says: 'paid' | 'not paid' | 'not known yet';
  isTaken: boolean;
  /** Delays until the money and the cash balance are counted, in milliseconds. Infinity if the money never arrives. */
  moneyAfter: number;
  balanceAfter: number;
}

export const PAID: Outcome = { says: 'paid', isTaken: true, moneyAfter: 0, balanceAfter: 0 };

const sum = (payments: Order['payments'], countedBy: number) =>
  payments.filter(({ countedAt }) => countedAt <= countedBy).reduce((all, { usd }) => all + usd, 0);

/** Returns what is due after all payments, or after those that were counted by a certain time. */
export const dueOf = ({ total, payments }: Order, countedBy = Infinity): number =>
  Math.max(0, total - sum(payments, countedBy));

const priceOf = ({ lines }: Account, ids: number[]) =>
  lines.filter(({ id }) => ids.includes(id)).reduce((all, { price }) => all + price, 0);

/** Each shipping method and each address costs something else, so that an order with a wrong one shows. */
const feeOf = (method: number, address: number) => 5 * method + (address % 10);

export const addressRecord = (id: number) => ({
  ...{ id, firstName: 'Nora', lastName: 'Berg', phone: '5035550119', street1: `${id} Alder Street` },
  ...{ countryId: 1, countryName: 'Somewhere', state: 'Oregon', city: 'Portland', zip: '97214' },
});

/** The shop's server with its books. */
export class Server {
  outcome = PAID;
  /** By when a payment is counted at the latest. */
  countsUntil = Infinity;
  /** When something last changed that an order depends on. */
  changedAt = -1;
  onOrder: (order: Order) => void = () => undefined;
  /** Called before the server takes a payment. */
  onPayment: (order: Order, usd: number) => void = () => undefined;

  private readonly accounts = new Map<number, Account>();
  private lastOrderId = 5000;
  /** What the first card company says of the last payment: 1 for not paid, 2 for paid. */
  private cardStatus = 0;

  account(id: number): Account {
    const lines = [11, 12].map((line) => ({ id: line, price: 20 }));
    const created = { id, address: 10 * id, billAddress: 10 * id, lines, balance: 0, orders: [] };
    const account = this.accounts.get(id) ?? created;
    this.accounts.set(id, account);
    return account;
  }

  order(id: string): Order {
    return [...this.accounts.values()].flatMap(({ orders }) => orders).find((order) => order.id === Number(id))!;
  }

  /** Changes something that an order depends on. */
  change(change: () => void): void {
    change();
    this.changedAt = Date.now();
  }

  addOrder({ id: customerId, address, billAddress, orders }: Account, more: Partial<Order>): Order {
    const order = { id: ++this.lastOrderId, customerId, placedAt: Date.now(), address, billAddress };
    orders.unshift({ ...order, total: 1, lines: '', payments: [], ...more });
    return orders[0];
  }

  respond(endpoint: string, { body, url, params }: HttpRequest<unknown>): unknown {
    const request = body as CreateOrderRequest & ShippingMethodsRequest;
    const query = Object.fromEntries(params.keys().map((key) => [key, params.get(key)!]));
    const account = this.account(Number(request?.customerId ?? query['customerId'] ?? /\/(\d+)/.exec(url)?.[1]));
    const { address, billAddress, lines, orders } = account;
    switch (endpoint) {
      case 'checkout/checkCart': {
        const addresses = { address: addressRecord(address), billAddress: addressRecord(billAddress) };
        const state = lines.length ? ResponseState.Success : ResponseState.BackToCart;
        return { res: { state }, ...addresses, allKindsOfId: {}, under140TipIds: [] };
      }
      case 'checkout/loadCheckoutItems': {
        const datas = lines.filter(({ id }) => request.zvCkCartIds!.includes(id));
        return { zvPageData: { datas, page: 1, size: 20, total: datas.length } };
      }
      case 'checkout/shippingMethodList149':
        return this.shippingMethods(account, request);
      case 'checkout/address':
        return addressRecord(Number(query['addressId']));
      case 'checkout/selectAddress': {
        const { changedAt } = this;
        this.change(() => {
          if (query['isShipAddress'] === 'true') account.address = Number(query['addressId']);
          if (query['isBillAddress'] === 'true') account.billAddress = Number(query['addressId']);
        });
        // before each order, the app selects the address that is usually in use already
        if (account.address === address && account.billAddress === billAddress) this.changedAt = changedAt;
        return { state: ResponseState.Success };
      }
      case 'checkout/createOrder':
        return this.createOrder(account, request);
      case 'order/getAllOrder': {
        const status = (order: Order) => (dueOf(order, Date.now()) ? OrderStatus.Pending : OrderStatus.Preparing);
        const orderBeanList = orders.map((order) => ({
          orderId: order.id,
          orderStatus: OrderStatus[status(order)],
          placeOrderDate: new Date(order.placedAt).toISOString(),
        }));
        return { orderBeanList, pageCount: 1 };
      }
      case 'payment/center':
        return this.paymentCenter(this.order(query['orderId']));
      case 'payment/getAllPayMethod':
        return [PaymentType.PAYPAL, PaymentType.PCart, PaymentType.PINGPON].map((id) => ({ id, title: `${id}` }));
      case 'payment/setMarkExpressCheckout':
        return { state: 0, data: `token ${Date.now()}` };
      case 'payment/getMarkExpressCheckoutDetails':
        this.pay(query, Number(query['cashBalanceStr']) > 0, Number(query['needAmountStr']));
        return { state: this.outcome.says === 'paid' ? 0 : 3 };
      case 'payment/doCashAndCoupon':
        this.pay(query, query['isUseCash'] === 'true', 0);
        if (this.outcome.says === 'not known yet') return { state: -1 };
        return { state: this.outcome.says === 'paid' ? ResponseState.Success : ResponseState.SystemError };
      case 'payment/getPcartStatus':
        return this.outcome.says === 'not known yet' ? 0 : this.cardStatus;
      default:
        return { state: 1 };
    }
  }

  /** Takes a payment on the page of a card company. Returns the URL to which that page leads. */
  payByCard({ origin, searchParams }: URL): string {
    const query = Object.fromEntries(searchParams);
    const { cashBalance, cashBalanceStr, amountUsd, amountUsdStr } = query;
    this.countsUntil = Infinity;
    this.pay(query, Number(cashBalance ?? cashBalanceStr) > 0, Number(amountUsd ?? amountUsdStr));
    if (cashBalance !== undefined) {
      this.cardStatus = this.outcome.isTaken && this.outcome.moneyAfter < Infinity ? 2 : 1;
      return `${origin}/mobile/closePcartUI`;
    }
    const code = { paid: ResponseState.Success, 'not paid': 2, 'not known yet': 5 }[this.outcome.says];
    return `${origin}/mobile/closePingPongResult?code=${code}`;
  }

  private pay({ orderId }: Record<string, string>, usesBalance: boolean, money: number): void {
    const order = this.order(orderId);
    const account = this.account(order.customerId);
    const due = dueOf(order, Date.now());
    const balance = usesBalance ? Math.min(due, this.balanceOf(account)) : 0;
    const usd = balance + money;
    // the server never takes more than is due in its books, and the balance alone only if it covers all
    if (usd > due + 0.005 || (!money && usd < due)) this.outcome = { ...PAID, says: 'not paid', isTaken: false };
    const { isTaken, balanceAfter, moneyAfter } = this.outcome;
    if (!isTaken) return;
    this.onPayment(order, usd);
    this.add(order, 'balance', balance, balanceAfter);
    this.add(order, 'money', money, moneyAfter);
  }

  private add({ payments }: Order, source: 'balance' | 'money', usd: number, delay: number): void {
    if (usd && delay < Infinity)
      payments.push({ source, usd, countedAt: Math.min(this.countsUntil, Date.now() + delay) });
  }

  /** Returns what is left after all orders, or after what was counted by a certain time. */
  private balanceOf({ balance, orders }: Account, countedBy = Infinity): number {
    const spent = orders.flatMap(({ payments }) => payments).filter(({ source }) => source === 'balance');
    return balance - sum(spent, countedBy);
  }

  private createOrder(account: Account, request: CreateOrderRequest): unknown {
    const ids = request.zvOtherInfo.checkedItemIds;
    const goods = priceOf(account, ids);
    if (!goods) {
      // the goods left the cart with an order: this is a second one
      const first = account.orders.find(({ lines }) => lines === ids.join());
      if (first) this.onOrder(first);
      return { state: ResponseState.OrderBackToCart };
    }
    const total = goods + feeOf(request.zvShippingInfo!.shippingId, account.address);
    const balance = request.useCash ? Math.min(this.balanceOf(account), total) : 0;
    const order = this.addOrder(account, { total, lines: ids.join() });
    this.add(order, 'balance', balance, 0);
    this.onOrder(order);
    account.lines = account.lines.filter(({ id }) => !ids.includes(id));
    // after a clear response the payment by PayPal has ended, too
    const delay = this.countsUntil === Infinity ? 0 : this.outcome.moneyAfter;
    if (request.paymentMethodNonce) this.add(order, 'money', dueOf(order), delay);
    return { state: dueOf(order) ? ResponseState.OrderToPay : ResponseState.OrderPaid, message: `${order.id}` };
  }

  private shippingMethods(account: Account, { zvCkCartIds, addressId }: ShippingMethodsRequest) {
    const product = priceOf(account, zvCkCartIds!);
    const zvShippingMethod = [1, 2].map((id) => {
      const fee = feeOf(id, addressId!);
      const ids = { deliveryId: id, shippingId: id, deliveryName: `Method ${id}` };
      return { ...ids, fee, feeUsd: fee, weight: 500, status: { checked: id === 1 } };
    });
    const amounts = { product, needPayProductAmount: product, zvProductUsd: product };
    const totalPrice = { ...amounts, count: 2, balance: this.balanceOf(account) };
    return { zvShippingMethod, totalPrice, cheapestRebateId: null, cheapestDeliveryId: 1 };
  }

  private paymentCenter(order: Order) {
    const account = this.account(order.customerId);
    const { total } = order;
    const due = dueOf(order, Date.now());
    return {
      appCurrency: ClientInfo.instance.defaultCurrency,
      needToPayAmount: due,
      orderAmount: { productAmount: total, orderTotalAmount: total, freightAmount: 0, totalPaidAmount: total - due },
      isPartPayment: true,
      cashAccount: { balance: this.balanceOf(account, Date.now()) },
      address: {},
    };
  }
}
