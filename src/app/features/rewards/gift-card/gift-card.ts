import { UsdAmount } from '../../../core/money/amount-types';

/** Pictures of the cards. The shop knows them by these names, letter for letter. */
export const DESIGNS = [
  'merry-chrismas.png',
  'halloween-carnival.png',
  'happy-new-year.png',
  'happy-thanksgiving.png',
  'happy-valentine_s-day.png',
  'happy-mother_s-day.png',
  'happy-easter.png',
  'a-gift-for-you-one.png',
  'a-gift-for-you-two.png',
  'a-gift-for-you-three.png',
  'happy-birthday-one.png',
  'happy-birthday-two.png',
  'happy-birthday-three.png',
  'a-card-full-of-gratitude-one.png',
  'a-card-full-of-gratitude-three.png',
  'a-card-full-of-gratitude-two.png',
];

/** US dollars. */
const AMOUNTS = [10, 20, 30, 40, 50, 100, 200, 300, 400, 500];
/** What a card costs for which nobody chose an amount. */
const DEFAULT_AMOUNT_USD = 100;

/** What was typed, as far as it is an amount: at most four digits, and more than nothing. */
export function parseAmount(typed: string): string {
  const digits = typed.replace(/\D/g, '').slice(0, 4);
  return Number(digits) ? digits : '';
}

/** Amounts to choose from that begin like the typed one. */
export const suggestedAmounts = (amount: string): number[] =>
  AMOUNTS.filter((offered) => !amount || String(offered).startsWith(String(Number(amount))));

/** What the card costs, in US dollars. */
export const priceOf = (amount: string): UsdAmount => (amount ? Number(amount) : DEFAULT_AMOUNT_USD);

/** The usual amounts are products of their own; of any other one the shop sells so many dollars. */
export function productFor(amount: string): { productCode: string; qty: number | string } {
  const usd = priceOf(amount);
  if (AMOUNTS.includes(usd)) return { productCode: `GIFTCARD${usd}`, qty: 1 };
  return { productCode: 'GIFTCARDDIY', qty: amount };
}

/** "2027-01-08", or the day that a moment has where the phone is. */
export const toDateText = (day: string): string => (day.includes('T') ? new Date(day).toLocaleDateString('sv') : day);
