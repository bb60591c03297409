import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { round } from '../../../core/money/round';
import { Currency } from '../../../core/records/session';

/** What is due, and the limits of a payment method. All amounts except `dueUsd` are in `currency`. */
export interface PaymentTerms {
  currency: Currency;
  due: LocalAmount;
  dueUsd: UsdAmount;
  /** Infinity if there is no limit. */
  max: LocalAmount;
  allowsPartPayment: boolean;
}

/** What the customer pays now: all that is due, or a part. */
export interface AmountToPay {
  amount: LocalAmount;
  usd: UsdAmount;
  /** Whether nothing is left to pay afterwards. */
  isWhole: boolean;
}

export type AmountError = 'invalid' | 'aboveMax' | 'aboveDue';

/**
 * Reads the maximum for a currency from a text such as "{USD:5000,EUR:4600}", and rounds it to `scale` decimals. Returns
 * `Infinity` if there is no maximum.
 */
export function maxAmountIn({ code, scale }: Currency, limits: string | null | undefined): LocalAmount {
  const pairs = (limits ?? '').replace(/[{}]/g, '').split(',');
  const amount = parseFloat(pairs.findLast((pair) => pair.split(':')[0].trim() === code)?.split(':')[1] ?? '');
  return amount > 0 ? round(amount, scale) : Infinity;
}

/** Whether the customer has to type how much to pay now. */
export const asksForAmount = ({ due, max, allowsPartPayment }: PaymentTerms): boolean => allowsPartPayment || due > max;

export const proposedAmount = ({ due, max, currency }: Pick<PaymentTerms, 'due' | 'max' | 'currency'>): string =>
  Math.min(due, max).toFixed(currency.scale);

/** Returns the amount to pay now, or why the typed text is invalid. Ignores the text unless `asksForAmount()`. */
export function determineAmountToPay(terms: PaymentTerms, text: string): AmountToPay | AmountError {
  const { currency, due, dueUsd, max } = terms;
  if (!asksForAmount(terms)) return { amount: due, usd: dueUsd, isWhole: true };
  const pattern = currency.scale ? /^\d+(\.\d{1,2})?$/ : /^\d+$/;
  const amount = pattern.test(text.trim()) ? Number(text) : 0;
  if (!amount) return 'invalid';
  if (amount > max) return 'aboveMax';
  if (amount > due) return 'aboveDue';
  return amount === due
    ? { amount, usd: dueUsd, isWhole: true }
    : { amount, usd: round(amount / currency.rate, 2), isWhole: false };
}
