import { type Call, type Routes, withState } from '../call';
import { dueOf, type Order } from '../orders';
import { LIMITS, methodsFor, paymentCenterRecord, redeemExtras, takePayment, toUsd } from '../payments';
import { createPaypalOrder } from '../paypal';
import { matchesZip } from '../regions/places';
import { dictionary } from './start';

const success = withState('Success');
const refusal = withState('SystemError');

/** PayPal's state for a postal code that doesn't match the city. State 0 means success. */
const PAYPAL_WRONG_ZIP_STATE = 10736;

const orderOf = ({ state, customer, query }: Call): Order | undefined =>
  state.orders.find(query['orderId'], customer?.id);

/** Creates a PayPal order for an amount. State 0 means success. */
function createExpressPaypalOrder({ state, currency, query }: Call) {
  const amount = Number(query['amount']);
  if (!(amount > 0)) return { state: 1 };
  if (amount / currency.rate > LIMITS.paypal.max) return { state: 1, message: 'AmountOverRange' };
  return { state: 0, data: createPaypalOrder(state, amount, currency) };
}

/** Creates a PayPal order to pay for an existing order. */
function createPaypalOrderFor(call: Call) {
  const order = orderOf(call);
  if (!order || !dueOf(order)) return { state: 1 };
  if (!matchesZip(order.address)) return { state: PAYPAL_WRONG_ZIP_STATE, data: order.address.zip };
  if (toUsd(dueOf(order), Number(call.query['amount']), call.currency) > dueOf(order)) return { state: 1 };
  return createExpressPaypalOrder(call);
}

function chargePaypal(call: Call) {
  const { state, customer, query, currency } = call;
  const order = orderOf(call);
  const approved = state.paypalOrders.get(query['token']);
  if (!order || !customer || !approved?.payerID || approved.isCharged) return { state: 1 };
  approved.isCharged = takePayment(order, customer, extrasOf(call), {
    by: 'PayPal',
    amount: approved.amount,
    currency,
  });
  return { state: approved.isCharged ? 0 : 1 };
}

const extrasOf = ({ query }: Call) => ({
  couponCode: query['couponCode'],
  isUseCash: query['isUseCash'] === 'true' || Number(query['cashBalanceStr']) > 0,
});

/** Records a payment that the customer has announced and that has not arrived yet. */
function recordPendingPayment(call: Call, by: string) {
  const { customer, query, currency } = call;
  const order = orderOf(call);
  if (!order || !customer) return refusal;
  const payment = { by, amount: Number(query['amountStr']), currency, isPending: true };
  return takePayment(order, customer, extrasOf(call), payment) ? success : refusal;
}

/** Returns 2 if the last card payment succeeded, 1 if it failed, and 0 if there was none. */
function cardStatus({ state, query }: Call) {
  const last = state.cardPayments.get(query['orderId']);
  return last ? (last === 'paid' ? 2 : 1) : 0;
}

export const paymentRoutes: Routes = {
  'GET payment/setExpressCheckout': createExpressPaypalOrder,
  'GET payment/center': (call) => {
    const order = orderOf(call);
    return order && paymentCenterRecord(order, call);
  },
  'GET payment/getAllPayMethod': (call) => {
    const order = orderOf(call);
    const texts = dictionary(call.lang);
    return (
      order &&
      methodsFor(order, Number(call.query['needPayAmoutUSD']), call.currency).map(({ title, ...method }) => ({
        ...method,
        // some titles have another translation on payment buttons
        title: texts[`${title} (payment)`] ?? texts[title] ?? title,
      }))
    );
  },
  'GET payment/getCheckOrderCurr': ({ currency }) => currency,
  'GET payment/setMarkExpressCheckout': createPaypalOrderFor,
  'GET payment/getMarkExpressCheckoutDetails': chargePaypal,
  'GET payment/getPcartStatus': cardStatus,
  'GET payment/getPacyPayStatus': cardStatus,
  'GET payment/addPaypalAddrsssErrorLog': () => null,
  'GET payment/updateOrderShippingAddress': (call) => {
    const order = orderOf(call);
    if (!order) return refusal;
    order.address.zip = call.query['postalCode'];
    return success;
  },
  'POST payment/doCashAndCoupon': (call) => {
    const order = orderOf(call);
    if (!order || !call.customer) return refusal;
    redeemExtras(order, call.customer, extrasOf(call));
    return dueOf(order) ? refusal : success;
  },
  'POST payment/doBankTransfer': (call) => recordPendingPayment(call, 'BankTransfer'),
  'POST payment/doCheck': (call) => recordPendingPayment(call, 'Check'),
  'GET payment/getPayoneerUrl': ({ query, customer }) => ({
    ...success,
    data: `https://payoneer.test/pay?invoice=${query['orderId']}&payer=${customer?.id}&shop=Beads%26More`,
  }),
  'GET payment/recordPayoneerLogs': () => null,
};
