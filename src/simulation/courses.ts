import { TROUBLES } from './connection';
import { createRandom } from './random';
import { Outcome, PAID } from './server';
import { METHODS, Payment, Visit } from './visit';

/** One possible order of events, to its end. */
export type Course = () => Promise<Visit>;
type Act = (visit: Visit) => unknown;

const ANYWHERE: Act[] = [
  (visit) => visit.tap(),
  (visit) => visit.leaveOrReturn(),
  (visit) => visit.layPhoneAside(),
  (visit) => visit.signIn(2),
  (visit) => visit.expireSignIn(),
];
const AT_CHECKOUT: Act[] = [
  ...ANYWHERE,
  (visit) => visit.chooseAddress('address'),
  (visit) => visit.chooseAddress('billAddress'),
  (visit) => visit.chooseShippingMethod(),
  (visit) => visit.changeElsewhere('price'),
  (visit) => visit.changeElsewhere('address'),
];
const AT_PAYMENT: Act[] = [
  ...ANYWHERE,
  (visit) => visit.reopenPayment(),
  (visit) => visit.restartApp(),
  (visit) => visit.openCardForm(),
];

const TROUBLE_NAMES = Object.keys(TROUBLES);
const METHOD_NAMES = Object.keys(METHODS) as Payment['method'][];

const ORDER_REQUESTS = [
  'checkout/createOrder',
  'checkout/checkCart',
  'checkout/shippingMethodList149',
  'checkout/selectAddress',
  'order/getAllOrder',
];

/** Payments of 50 US dollars: the method, a request that may fail, the cash balance, and what else is special. */
const PAYMENTS: [method: Payment['method'], endpoint: string, balance: number, more?: Partial<Payment>][] = [
  ['PayPal', 'payment/getMarkExpressCheckoutDetails', 0, { moneyAfter: 240_000 }],
  ['PayPal', 'payment/getMarkExpressCheckoutDetails', 20],
  ['card', 'payment/getPcartStatus', 0],
  ['card', 'payment/getPcartStatus', 20],
  ['card', 'payment/getPcartStatus', 20, { isClosedByHand: true }],
  ['card', 'payment/getPcartStatus', 20, { isHalf: true }],
  ['other card', 'payment/center', 20],
  ['other card', 'payment/center', 20, { isClosedByHand: true }],
  ['card', 'payment/doCashAndCoupon', 60],
];

/** Delays until money and cash balance are counted, in milliseconds. */
const DELAYS = [
  [0, 0],
  [0, 9000],
  [9000, 0],
  [30_000, 30_000],
];

const OUTCOMES: Outcome[] = [
  { ...PAID, says: 'not paid', isTaken: false },
  { ...PAID, says: 'not known yet', isTaken: false },
  { ...PAID, says: 'not known yet', moneyAfter: Infinity },
  ...DELAYS.flatMap(([moneyAfter, balanceAfter]) => [
    { ...PAID, moneyAfter, balanceAfter },
    { ...PAID, moneyAfter, balanceAfter, says: 'not known yet' as const },
  ]),
];

/** The customer taps, one request fails, and something happens meanwhile. */
async function runShort(visit: Visit, endpoint: string, trouble: string | undefined, acts: Act[]): Promise<Visit> {
  await visit.pass(3000);
  let hasFailed = false;
  visit.connection.troubleOf = (requested) => {
    if (requested !== endpoint || hasFailed) return undefined;
    hasFailed = true;
    return trouble;
  };
  visit.tap();
  for (const act of acts) {
    await visit.pass(1000);
    await act(visit);
  }
  await visit.pass(2000);
  return visit.finish();
}

/** While the app looks for an order, another customer signs in, and the checkout fails to load for them. */
export const interruptedSearch: Course = async () => {
  const visit = new Visit(createRandom(1));
  visit.openCheckout();
  await visit.pass(3000);
  const troubles: Record<string, string> = { 'checkout/createOrder': 'is done, the response is lost' };
  visit.connection.troubleOf = (endpoint) => troubles[endpoint];
  visit.tap();
  await visit.pass(800);
  troubles['checkout/loadCheckoutItems'] = troubles['checkout/checkCart'] = 'is refused';
  await visit.pass(10_000);
  visit.signIn(2);
  await visit.pass(1000);
  delete troubles['checkout/checkCart'];
  visit.signIn(1);
  await visit.pass(100);
  visit.tap();
  await visit.pass(5000);
  return visit.finish();
};

/** Returns all sequences of so many acts. */
const sequences = (length: number): Act[][] =>
  length ? sequences(length - 1).flatMap((acts) => AT_CHECKOUT.map((act) => [...acts, act])) : [[]];

/** Orders for which one request fails, while so many other things happen. */
export const orderCourses = (acts: number): Course[] =>
  ORDER_REQUESTS.flatMap((endpoint) =>
    TROUBLE_NAMES.flatMap((trouble) =>
      sequences(acts).map((sequence) => () => {
        const visit = new Visit(createRandom(1));
        visit.openCheckout();
        return runShort(visit, endpoint, trouble, sequence);
      }),
    ),
  );

/** Payments of which one request fails, while another thing happens. */
export const paymentCourses = (): Course[] =>
  PAYMENTS.flatMap(([method, endpoint, balance, more]) =>
    [undefined, ...TROUBLE_NAMES].flatMap((trouble) =>
      OUTCOMES.flatMap((outcome) =>
        [...AT_PAYMENT, (visit: Visit) => visit.switchCashBalance()].map((act) => () => {
          const visit = new Visit(createRandom(1));
          const account = Object.assign(visit.server.account(1), { balance });
          visit.payment = { ...outcome, method, ...more };
          visit.openPayment(visit.server.addOrder(account, { total: 50 }));
          return runShort(visit, endpoint, trouble, [(visit) => visit.pass(3000), act]);
        }),
      ),
    ),
  );

/** From the checkout to the paid order, with anything at any time. */
async function runLong(seed: number): Promise<Visit> {
  const random = createRandom(seed);
  const visit = new Visit(random);
  const account = visit.server.account(1);
  account.balance = random([0, 0, 5, 500]);
  for (let orders = random([0, 1, 3]); orders > 0; orders--) {
    visit.server.addOrder(account, { placedAt: Date.now() - orders * 1e6 });
  }
  const successes = Array<undefined>(random([3, 10, 100])).fill(undefined);
  visit.connection.troubleOf = () => random([random(TROUBLE_NAMES), ...successes]);
  visit.openCheckout(random([{ nonce: 'EC-1', payerID: 'P' }, {}, {}]));
  for (let acts = random([3, 8, 15, 25]); acts > 0 && !visit.isOver; acts--) {
    await visit.pass(random([0, 50, 300, 1000, 3000, 10_000, 30_000]));
    const isClosedByHand = random([true, false, false]);
    visit.payment = { ...random(OUTCOMES), method: random(METHOD_NAMES), isClosedByHand };
    await random([...AT_CHECKOUT, ...AT_PAYMENT, ...Array<Act>(10).fill((visit) => visit.tap())])(visit);
  }
  return visit.finish();
}

/**
 * Long courses never pay a part that the customer chooses: if the app ends between two such payments, it can't tell which of
 * them has arrived.
 */
export const longCourses = (count: number): Course[] => Array.from({ length: count }, (_, seed) => () => runLong(seed));
