import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Currency } from '../../src/app/core/records/session';
import { fullPrice, percentOf, type Product, products } from '../catalogue';
import { seededRandom, shuffle } from '../catalogue/seeded-random';
import { costOf, methodsTo, taxesOn } from '../shipping';
import type { Account } from '../state';
import { type Order, type OrderLine, totalOf } from './order';
import { cancelLine } from './progress';
import { registerStatusEffects } from './status-effects';

/** An order from before the shop opened today. */
interface Past {
  /** Days since it was placed. */
  age: number;
  status: OrderStatus;
  /** Different goods in it. */
  goods: number;
  /** Part of its total that was paid: all, unless it says otherwise. */
  paid?: number;
  /** A bank transfer that has not arrived. */
  isPending?: boolean;
  /** Part of its lines that is ready. */
  ready?: number;
  cancelled?: number;
  more?: Partial<Order>;
}

const KIND = { qualityScore: 5, qualityComment: 'Even colours, no sharp edges.', shipmentScore: 4, serviceScore: 5 };

/** What each customer has: an order in every state, with all that can come in its way. */
const PAST: Past[] = [
  { age: 1.2, status: OrderStatus.Pending, goods: 3, paid: 0 },
  { age: 2.1, status: OrderStatus.Pending, goods: 4, paid: 0.4 },
  { age: 2.6, status: OrderStatus.Pending, goods: 2, isPending: true },
  { age: 5, status: OrderStatus.Preparing, goods: 7, ready: 0.6, more: { hasMissingGoods: true } },
  { age: 7, status: OrderStatus.Preparing, goods: 5, ready: 0.4, cancelled: 1 },
  { age: 9, status: OrderStatus.Prepared, goods: 4, more: { paymentReview: 'SUCCEEDED' } },
  { age: 10, status: OrderStatus.Packing, goods: 3, more: { paymentReview: 'PROGRESS' } },
  {
    age: 14,
    status: OrderStatus.Sent,
    goods: 8,
    more: {
      parcels: [
        [1, 2, 3, 4],
        [5, 6],
        [7, 8],
      ],
    },
  },
  { age: 19, status: OrderStatus.Sent, goods: 2 },
  { age: 37, status: OrderStatus.Finished, goods: 6 },
  { age: 48, status: OrderStatus.Cancelled, goods: 3, paid: 0, more: { cancelReason: 'High delivery cost' } },
  { age: 73, status: OrderStatus.Finished, goods: 24, more: { review: KIND } },
  { age: 95, status: OrderStatus.Finished, goods: 5, cancelled: 2, more: { review: KIND } },
];

const STEPS = [
  OrderStatus.Pending,
  OrderStatus.Preparing,
  OrderStatus.Prepared,
  OrderStatus.Packing,
  OrderStatus.Sent,
  OrderStatus.Finished,
];
/** Days after the order at which each step was taken, when all goes well. */
const PACE = [0, 0.1, 3, 4, 5, 16];

const DAY = 86_400_000;
const LAST_NUMBER = 26_051_000;
const ORDERS_A_DAY = 150;

const onSale = products.filter(({ listed, discontinued, embargo }) => listed && !discontinued && !embargo);

export const pastOrders = (accounts: Account[], currencies: Currency[]): Order[] =>
  accounts
    .filter(({ addresses }) => addresses.length)
    .flatMap((account) => {
      const currency = currencies.find(({ id }) => id === (account.currencyId ?? 1))!;
      const recent = PAST.map((past) => orderOf(past, account, currency));
      for (const order of recent) registerStatusEffects(order, account, { accounts });
      // others of the shop's records name these
      const named = new Set([account.orderNo, ...account.coupons.map(({ orderId }) => orderId)]);
      const old = [...named]
        .filter((id) => id !== undefined)
        .map((id) => {
          const age = (LAST_NUMBER - Number(id)) / ORDERS_A_DAY;
          return { ...orderOf({ age, status: OrderStatus.Finished, goods: 4 }, account, currency), id };
        });
      return [...recent, ...old];
    });

function orderOf(past: Past, account: Account, currency: Currency): Order {
  const { age, status, goods, paid = 1, isPending, ready = 0, cancelled = 0, more } = past;
  const id = String(LAST_NUMBER - Math.round(age * ORDERS_A_DAY) - (account.id % 10));
  const placed = Date.now() - age * DAY;
  const chosen = shuffle(onSale, id).slice(0, goods);
  const lines = chosen.map((product, i) => lineOf(product, i + 1, id, account));
  lines.forEach((line, i) => (line.ready = i < ready * goods ? line.qty : Math.floor(line.qty / 3)));
  const [address] = structuredClone(account.addresses);
  const weight = lines.reduce((grams, { qty }, i) => grams + qty * chosen[i].weight, 0);
  const order: Order = {
    id,
    customerId: account.id,
    currency,
    lines,
    address,
    billAddress: address,
    ...travelOf(id, lines, weight, address.countryId!),
    payments: [],
    history: historyOf(status, placed),
    ...structuredClone(more),
  };
  const usd = Math.round(100 * paid * totalOf(order)) / 100;
  if (usd) order.payments.push({ by: isPending ? 'BankTransfer' : 'PayPal', usd, at: new Date(placed), isPending });
  for (const line of lines.slice(goods - cancelled)) cancelLine(order, line);
  return order;
}

function lineOf(product: Product, id: number, order: string, { batchDiscount }: Account): OrderLine {
  const qty = Math.ceil(seededRandom(`${order} ${product.id}`) * 9) + 1;
  const full = fullPrice(product, qty);
  const price = percentOf(full, 100 - (batchDiscount === 100 ? 15 : batchDiscount));
  return {
    id,
    productId: product.id,
    qty,
    price,
    fullPrice: full,
    packingFee: 0,
    readyDays: product.premium ? 8 : undefined,
  };
}

function travelOf(id: string, lines: OrderLine[], weight: number, country: number) {
  const methods = methodsTo(country, weight).filter(({ isExpress, takesAll }) => isExpress || takesAll);
  const method = methods[Math.floor(seededRandom(id) * (methods.length - 1))];
  const goods = Math.round(lines.reduce((sum, { qty, price }) => sum + 100 * qty * price, 0)) / 100;
  const fee = Math.round(70 * costOf(method, country, weight)) / 100;
  const taxes = taxesOn({
    country,
    method: method.id,
    freeDuty: !!method.freeDuty,
    goods,
    coupon: 0,
    freight: fee,
    declaredGoods: goods,
    declaredFreight: fee,
    hasCode: false,
    hasVatNumber: false,
  });
  return {
    shipping: {
      deliveryId: method.id,
      name: method.name,
      workingDays: method.days,
      freeDuty: !!method.freeDuty,
      weight,
      rebate: 30,
    },
    customs: { goodsValue: goods, freightValue: fee, isFreightTaxed: true },
    costs: { goods, packing: 0, shipping: fee, ...taxes, otherTaxes: 0 },
  };
}

function historyOf(status: OrderStatus, placed: number): Order['history'] {
  if (status === OrderStatus.Cancelled) {
    return [OrderStatus.Pending, status].map((step, i) => ({ status: step, at: new Date(placed + i * DAY) }));
  }
  return STEPS.slice(0, STEPS.indexOf(status) + 1).map((step, i) => ({
    status: step,
    at: new Date(placed + PACE[i] * DAY),
  }));
}
