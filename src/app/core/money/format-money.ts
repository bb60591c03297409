import { Currency } from '../records/session';
import { ClientInfo } from '../session/client-info';
import { multiply } from './multiply';
import { NumberFormat } from './number-format';
import { round } from './round';

/**
 * An amount as customers read it: "US $1,234.50". With `convert` it is in US dollars and becomes the customer's
 * currency; otherwise it is in that currency already. An order keeps the currency that it was placed in.
 */
export function formatMoney(
  amount: number | string,
  withoutSign = false,
  convert = false,
  currency: Currency = ClientInfo.instance.currency,
): string {
  const { rate, scale, sign } = currency;
  const value = convert ? multiply(amount, rate) : amount;
  const text = NumberFormat.format(round(value, scale).toFixed(scale));
  return withoutSign ? text : sign + text;
}
