import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Currency } from '../../src/app/core/records/session';
import type { Account } from '../accounts';
import { fullPrice, percentOf } from '../catalogue/money';
import type { Product } from '../catalogue/product';
import { products } from '../catalogue/products';
import { seededRandom, shuffle } from '../catalogue/seeded-random';
import { costOf, methodsTo } from '../shipping/methods';
import { taxesOn } from '../shipping/taxes';
import { type Order, type OrderLine, totalOf } from './order';
import { cancelLine } from './progress';
import { registerStatusEffects } from './status-effects';

/** An order that exists at the start of the shop. */
interface PastOrder {
  ageInDays: number;
  status: OrderStatus;
  lineCount: number;
  /** Paid share of the total, from 0 to 1. Default: 1. */
  paidShare?: number;
  /** Whether the payment is a bank transfer that has not arrived yet. */
  isPending?: boolean;
  /** Share of the lines that are ready, from 0 to 1. */
  readyShare?: number;
  cancelledLines?: number;
  extras?: Partial<Order>;
}

const GOOD_REVIEW = {
  qualityScore: 5,
  qualityComment: 'Even colours, no sharp edges.',
  shipmentScore: 4,
  serviceScore: 5,
};

/** The first orders of each customer. They cover every status and the usual problems. */
const PAST_ORDERS: PastOrder[] = [
  { ageInDays: 1.2, status: OrderStatus.Pending, lineCount: 3, paidShare: 0 },
  { ageInDays: 2.1, status: OrderStatus.Pending, lineCount: 4, paidShare: 0.4 },
  { ageInDays: 2.6, status: OrderStatus.Pending, lineCount: 2, isPending: true },
  { ageInDays: 5, status: OrderStatus.Preparing, lineCount: 7, readyShare: 0.6, extras: { hasMissingGoods: true } },
  { ageInDays: 7, status: OrderStatus.Preparing, lineCount: 5, readyShare: 0.4, cancelledLines: 1 },
  { ageInDays: 9, status: OrderStatus.Prepared, lineCount: 4, extras: { paymentReview: 'SUCCEEDED' } },
  { ageInDays: 10, status: OrderStatus.Packing, lineCount: 3, extras: { paymentReview: 'PROGRESS' } },
  {
    ageInDays: 14,
    status: OrderStatus.Sent,
    lineCount: 8,
    extras: {
      parcels: [
        [1, 2, 3, 4],
        [5, 6],
        [7, 8],
      ],
    },
  },
  { ageInDays: 19, status: OrderStatus.Sent, lineCount: 2 },
  { ageInDays: 37, status: OrderStatus.Finished, lineCount: 6 },
  {
    ageInDays: 48,
    status: OrderStatus.Cancelled,
    lineCount: 3,
    paidShare: 0,
    extras: { cancelReason: 'High delivery cost' },
  },
  { ageInDays: 73, status: OrderStatus.Finished, lineCount: 24, extras: { review: GOOD_REVIEW } },
  { ageInDays: 95, status: OrderStatus.Finished, lineCount: 5, cancelledLines: 2, extras: { review: GOOD_REVIEW } },
];

const STATUS_SEQUENCE = [
  OrderStatus.Pending,
  OrderStatus.Preparing,
  OrderStatus.Prepared,
  OrderStatus.Packing,
  OrderStatus.Sent,
  OrderStatus.Finished,
];
/** Days from the order to each status in `STATUS_SEQUENCE`. */
const DAYS_UNTIL_STATUS = [0, 0.1, 3, 4, 5, 16];

const DAY_MS = 86_400_000;
const LAST_PAST_ORDER_NUMBER = 26_051_000;
const ORDERS_PER_DAY = 150;

const onSale = products.filter(({ listed, discontinued, embargo }) => listed && !discontinued && !embargo);

export const pastOrders = (accounts: Account[], currencies: Currency[]): Order[] =>
  accounts
    .filter(({ addresses }) => addresses.length)
    .flatMap((account) => {
      const currency = currencies.find(({ id }) => id === (account.currencyId ?? 1))!;
      const recent = PAST_ORDERS.map((past) => createOrder(past, account, currency));
      for (const order of recent) registerStatusEffects(order, account, accounts);
      // add the orders that coupons and password resets refer to
      const referencedIds = new Set([account.orderNo, ...account.coupons.map(({ orderId }) => orderId)]);
      const old = [...referencedIds]
        .filter((id) => id !== undefined)
        .map((id) => {
          const age = (LAST_PAST_ORDER_NUMBER - Number(id)) / ORDERS_PER_DAY;
          return {
            ...createOrder({ ageInDays: age, status: OrderStatus.Finished, lineCount: 4 }, account, currency),
            id,
          };
        });
      return [...recent, ...old];
    });

function createOrder(past: PastOrder, account: Account, currency: Currency): Order {
  const { ageInDays, status, lineCount, paidShare = 1, isPending, readyShare = 0, cancelledLines = 0, extras } = past;
  const id = String(LAST_PAST_ORDER_NUMBER - Math.round(ageInDays * ORDERS_PER_DAY) - (account.id % 10));
  const placed = Date.now() - ageInDays * DAY_MS;
  const chosen = shuffle(onSale, id).slice(0, lineCount);
  const lines = chosen.map((product, i) => createLine(product, i + 1, id, account));
  lines.forEach((line, i) => (line.ready = i < readyShare * lineCount ? line.qty : Math.floor(line.qty / 3)));
  const [address] = structuredClone(account.addresses);
  const weight = lines.reduce((grams, { qty }, i) => grams + qty * chosen[i].weight, 0);
  const order: Order = {
    id,
    customerId: account.id,
    currency,
    lines,
    address,
    billAddress: address,
    ...createShipping(id, lines, weight, address.countryId!),
    payments: [],
    history: historyOf(status, placed),
    ...structuredClone(extras),
  };
  const usd = Math.round(100 * paidShare * totalOf(order)) / 100;
  if (usd) order.payments.push({ by: isPending ? 'BankTransfer' : 'PayPal', usd, at: new Date(placed), isPending });
  for (const line of lines.slice(lineCount - cancelledLines)) cancelLine(order, line);
  return order;
}

function createLine(product: Product, id: number, order: string, { batchDiscount }: Account): OrderLine {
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

function createShipping(id: string, lines: OrderLine[], weight: number, country: number) {
  const methods = methodsTo(country, weight).filter(
    ({ isExpress, takesRestrictedGoods }) => isExpress || takesRestrictedGoods,
  );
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
    return [OrderStatus.Pending, status].map((step, i) => ({ status: step, at: new Date(placed + i * DAY_MS) }));
  }
  return STATUS_SEQUENCE.slice(0, STATUS_SEQUENCE.indexOf(status) + 1).map((step, i) => ({
    status: step,
    at: new Date(placed + DAYS_UNTIL_STATUS[i] * DAY_MS),
  }));
}
