import { Currency } from '../records/session';
import { ClientInfo } from '../session/client-info';
import { multiply } from './multiply';
import { NumberFormat } from './number-format';
import { round } from './round';

/**
 * Formats an amount with the sign and the decimals of the currency: "US $1,234.50", or "1,234.50" with `withoutSign`. With
 * `convert`, the amount is in US dollars and is converted. For an order, pass the currency in which it was placed.
 */
export function formatMoney(
  amount: number | string,
  withoutSign = false,
  convert = false,
  currency: Currency = ClientInfo.instance.currency,
): string {
  const { rate, scale, sign = '' } = currency;
  const value = convert ? multiply(amount, rate) : amount;
  const text = NumberFormat.format(round(value, scale).toFixed(scale));
  return withoutSign ? text : sign + text;
}
