import type { Call, Routes } from '../call';
import { makeOrder } from '../paypal';

/** US dollars that PayPal takes at once. */
const PAYPAL_MAXIMUM = 10_000;

/** Here 0 means success. */
function expressCheckout({ state, currency, query }: Call) {
  const amount = Number(query['amount']);
  if (!(amount > 0)) return { state: 1 };
  if (amount / currency.rate > PAYPAL_MAXIMUM) return { state: 1, message: 'AmountOverRange' };
  return { state: 0, data: makeOrder(state, amount, currency) };
}

export const paymentRoutes: Routes = {
  'GET payment/setExpressCheckout': expressCheckout,
};
