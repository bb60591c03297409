import { PaymentType, type PayMethod } from '../../src/app/core/records/payment';
import type { Currency } from '../../src/app/core/records/session';
import { displayAmount } from '../catalogue';
import currencies from '../data/currencies.json' with { type: 'json' };
import type { Order } from '../orders';
import { NOT_TAKEN_BY_PAYPAL } from '../paypal';

/** Smallest and largest payment of each method, in US dollars. */
export const LIMITS = {
  paypal: { max: 10_000 },
  pingPong: { max: 3000 },
  pCart: { max: 5000, min: 5 },
  pacy: { max: 2000, min: 1 },
};

/** Formats a limit in all currencies, as the app expects it: "{USD:5000,EUR:4600}". */
export const limitText = (usd: number): string =>
  `{${currencies.map((currency) => `${currency.code}:${displayAmount(usd, currency)}`).join()}}`;

const [BRITAIN, RUSSIA, AMERICA] = [35, 88, 103];

function cardMethod(country?: number): PaymentType {
  if (country === AMERICA || country === BRITAIN) return PaymentType.PCart;
  return country === RUSSIA ? PaymentType.PINGPON : PaymentType.Pacy;
}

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
