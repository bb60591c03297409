import { PaymentType, type PayMethod } from '../../src/app/core/records/payment';
import type { Currency } from '../../src/app/core/records/session';
import { displayAmount } from '../catalogue';
import currencies from '../data/currencies.json' with { type: 'json' };
import type { Order } from '../orders';
import { NOT_TAKEN_BY_PAYPAL } from '../paypal';

/** US dollars that a way of payment takes at once. */
export const LIMITS = {
  paypal: { most: 10_000 },
  pingPong: { most: 3000 },
  pCart: { most: 5000, least: 5 },
  pacy: { most: 2000, least: 1 },
};

/** As the app gets it: "{USD:5000,EUR:4600}". */
export const limitText = (usd: number): string =>
  `{${currencies.map((currency) => `${currency.code}:${displayAmount(usd, currency)}`).join()}}`;

const [BRITAIN, RUSSIA, AMERICA] = [35, 88, 103];

/** Each customer is offered the card page of one company. */
function cardMethod(country?: number): PaymentType {
  if (country === AMERICA || country === BRITAIN) return PaymentType.PCart;
  return country === RUSSIA ? PaymentType.PINGPON : PaymentType.Pacy;
}

/** The ways to pay so many US dollars of this order. */
export function methodsFor({ address }: Order, usd: number, currency: Currency): PayMethod[] {
  if (!(usd > 0)) return [];
  const country = address.countryId;
  const card = cardMethod(country);
  const methods: (PayMethod | false)[] = [
    { id: PaymentType.FHT, title: 'FHT' },
    { id: PaymentType.PAYPAL, title: 'PayPal' },
    { id: card, title: 'Credit / Debit Card' },
    !NOT_TAKEN_BY_PAYPAL.includes(currency.code) && {
      id: PaymentType.PAYPALCREDIT,
      title: 'Credit / Debit Card via PayPal',
      isDefaultImg: '0',
      clickPayId: card,
    },
    { id: PaymentType.BANKTRANSFER, title: 'Bank Transfer' },
    country === AMERICA && currency.code === 'USD' && { id: PaymentType.CHECK, title: 'Check' },
    country === RUSSIA && { id: PaymentType.KORONAPAY, title: 'KoronaPay' },
  ];
  return methods.filter((method) => !!method);
}
