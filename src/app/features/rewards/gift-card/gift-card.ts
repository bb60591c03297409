import { UsdAmount } from '../../../core/money/amount-types';

/** File names of the card pictures. Orders contain them, so don't correct their spelling. */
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

const AMOUNTS_USD = [10, 20, 30, 40, 50, 100, 200, 300, 400, 500];
const DEFAULT_AMOUNT_USD = 100;

/** Returns the first four digits of the input without cents, or an empty text if there are none or they are 0. */
export function parseAmount(typed: string): string {
  const digits = typed.replace(/[.,]\d{0,2}\D*$|\D/g, '').slice(0, 4);
  return Number(digits) ? digits : '';
}

/** Returns the amounts to choose from that begin with the entered digits. */
export const suggestedAmounts = (amount: string): number[] =>
  AMOUNTS_USD.filter((offered) => !amount || String(offered).startsWith(String(Number(amount))));

/** Returns the price of a card in US dollars. Without an amount, that is the default amount. */
export const priceOf = (amount: string): UsdAmount => (amount ? Number(amount) : DEFAULT_AMOUNT_USD);

/** Returns the product code and the quantity to order for a gift card of this amount. */
export function productFor(amount: string): { productCode: string; qty: number | string } {
  const usd = priceOf(amount);
  if (AMOUNTS_USD.includes(usd)) return { productCode: `GIFTCARD${usd}`, qty: 1 };
  // any other amount is ordered as that many 1-dollar cards
  return { productCode: 'GIFTCARDDIY', qty: amount };
}

/** Returns a date such as "2027-01-08", the Swedish format. Converts a time to the date in the phone's time zone. */
export const toDateText = (day: string): string => (day.includes('T') ? new Date(day).toLocaleDateString('sv') : day);
