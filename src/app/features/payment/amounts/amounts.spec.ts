import { PaymentCenterInfo } from '../../../core/records/payment';
import { Currency } from '../../../core/records/session';
import { AmountDue, amountDue, Credits } from './amount-due';
import { AmountError, AmountToPay, determineAmountToPay, maxAmountIn, PaymentTerms } from './amount-to-pay';

const dollar: Currency = { id: 1, code: 'USD', name: 'US Dollar', rate: 1, sign: 'US $', scale: 2 };
const yen: Currency = { id: 4, code: 'JPY', name: 'Yen', rate: 151.4, sign: '¥', scale: 0 };

const australia: PaymentCenterInfo = {
  appCurrency: dollar,
  needToPayAmount: 110,
  orderAmount: {
    productAmount: 90,
    gst: 10,
    noGstOrderTotalAmount: 100,
    orderTotalAmount: 110,
    freightAmount: 10,
  },
  cashAccount: { balance: 5.5 },
};
const britain: PaymentCenterInfo = {
  ...australia,
  orderAmount: { productAmount: 80, ukVat: 20, orderTotalAmount: 110, freightAmount: 10 },
  invoiceInfo: {
    subTotalPercent: 100,
    goodsValue: 80,
    shippingFee: 10,
    rate: 0.79,
    lowerThanAmount: 135,
    feePercent: 0.2,
    taxCodeAvoidVat: true,
  },
};
const vat = (changes: object) => ({ ...britain, invoiceInfo: { ...britain.invoiceInfo!, ...changes } });

const creditsOf = (couponValueUsd = 0, isUseCash = false): Credits => ({
  coupon: couponValueUsd ? { couponCode: 'X', couponValueUsd } : undefined,
  isUseCash,
});

it.each<[string, PaymentCenterInfo, Credits, Partial<AmountDue>]>([
  ['without coupon and cash', australia, creditsOf(), { usd: 110, local: 110, gst: 10, taxUsd: 10, orderTotal: 110 }],
  ['with cash balance', australia, creditsOf(0, true), { usd: 104.5, orderTotal: 110 }],
  [
    'with a coupon, which reduces the GST',
    australia,
    creditsOf(20),
    { usd: 88, gst: 8, taxUsd: 8, orderTotal: 88, coupon: 20 },
  ],
  ['with a coupon worth more than the order', australia, creditsOf(300), { usd: 0, local: 0, gst: 0, orderTotal: 0 }],
  ['without GST if the order is free of duty', { ...australia, freeDuty: true }, creditsOf(20), { usd: 80, gst: 0 }],
  ['with a coupon and recalculated VAT', britain, creditsOf(20), { usd: 88, vat: 18, taxUsd: 18 }],
  ['with unchanged VAT for a company with a VAT number', vat({ vatCode: 'GB1' }), creditsOf(20), { usd: 90, vat: 20 }],
  ['with unchanged VAT above the threshold', vat({ goodsValue: 171 }), creditsOf(20), { usd: 90, vat: 20 }],
  ['with unchanged VAT without a threshold', vat({ lowerThanAmount: undefined }), creditsOf(20), { usd: 90, vat: 20 }],
  ['with unchanged VAT without a tax rate', vat({ feePercent: undefined }), creditsOf(20), { usd: 90, vat: 20 }],
  ['with unchanged VAT for shipping method 113', { ...britain, deliveryId: 113 }, creditsOf(20), { usd: 90, vat: 20 }],
  [
    'in whole yen',
    { ...australia, appCurrency: yen },
    creditsOf(20, true),
    { usd: 82.5, local: 12_490, orderTotal: 13_323 },
  ],
])('calculates the amount due %s', (_, info, credits, due) => expect(amountDue(info, credits)).toMatchObject(due));

it.each([
  ['{USD:5000,JPY:757000}', 757_000],
  ['{USD:5000}', Infinity],
  ['{JPY:0}', Infinity],
  [undefined, Infinity],
])('reads the maximum in yen from "%s" as %s', (limits, max) => expect(maxAmountIn(yen, limits)).toBe(max));

const terms: PaymentTerms = { currency: dollar, due: 120, dueUsd: 120, max: 100, allowsPartPayment: false };

it.each<[string, Partial<PaymentTerms>, AmountToPay | AmountError]>([
  ['anything', { max: Infinity }, { amount: 120, usd: 120, isWhole: true }],
  ['100.00', {}, { amount: 100, usd: 100, isWhole: false }],
  ['120', { max: 500, allowsPartPayment: true }, { amount: 120, usd: 120, isWhole: true }],
  ['150', {}, 'aboveMax'],
  ['121', { max: 500, allowsPartPayment: true }, 'aboveDue'],
  ['', {}, 'invalid'],
  ['0', {}, 'invalid'],
  ['.', {}, 'invalid'],
  ['12.345', {}, 'invalid'],
  ['100.5', { currency: yen, due: 500, max: 200 }, 'invalid'],
  ['151', { currency: yen, due: 500, max: 200 }, { amount: 151, usd: 1, isWhole: false }],
])('reads the typed amount "%s"', (typed, more, amountToPay) => {
  expect(determineAmountToPay({ ...terms, ...more }, typed)).toEqual(amountToPay);
});
