import { PaymentCenterInfo } from '../../../core/records/payment';
import { Currency } from '../../../core/records/session';
import { AmountDue, amountDue, Credits } from './amount-due';
import { maxAmountIn, PaymentTerms, Portion, PortionError, portionOf } from './portion';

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

const pays = (couponValueUsd = 0, isUseCash = false): Credits => ({
  coupon: couponValueUsd ? { couponCode: 'X', couponValueUsd } : undefined,
  isUseCash,
});

it.each<[string, PaymentCenterInfo, Credits, Partial<AmountDue>]>([
  ['nothing pays along', australia, pays(), { usd: 110, local: 110, gst: 10, taxUsd: 10, orderTotal: 110 }],
  ['cash', australia, pays(0, true), { usd: 104.5, orderTotal: 110 }],
  ['a coupon, which lessens the GST', australia, pays(20), { usd: 88, gst: 8, taxUsd: 8, orderTotal: 88, coupon: 20 }],
  ['a coupon above everything', australia, pays(300), { usd: 0, local: 0, gst: 0, orderTotal: 0 }],
  ['free of duty', { ...australia, freeDuty: true }, pays(20), { usd: 80, gst: 0 }],
  ['a coupon, and VAT reckoned anew', britain, pays(20), { usd: 88, vat: 18, taxUsd: 18 }],
  ['VAT stays for a company with its number', vat({ vatCode: 'GB1' }), pays(20), { usd: 90, vat: 20 }],
  ['VAT stays above the threshold', vat({ goodsValue: 171 }), pays(20), { usd: 90, vat: 20 }],
  ['VAT stays with its own shipping method', { ...britain, deliveryId: 113 }, pays(20), { usd: 90, vat: 20 }],
  ['whole yen', { ...australia, appCurrency: yen }, pays(20, true), { usd: 82.5, local: 12_490, orderTotal: 13_323 }],
])('what is due: %s', (_, info, extras, due) => expect(amountDue(info, extras)).toMatchObject(due));

it.each([
  ['{USD:5000,JPY:757000}', 757_000],
  ['{USD:5000}', Infinity],
  ['{JPY:0}', Infinity],
  [undefined, Infinity],
])('the most of "%s" in yen is %s', (limits, most) => expect(maxAmountIn(yen, limits)).toBe(most));

const terms: PaymentTerms = { currency: dollar, due: 120, dueUsd: 120, max: 100, isPartPayment: false };

it.each<[string, Partial<PaymentTerms>, Portion | PortionError]>([
  ['anything', { max: Infinity }, { amount: 120, usd: 120, isWhole: true }],
  ['100.00', {}, { amount: 100, usd: 100, isWhole: false }],
  ['120', { max: 500, isPartPayment: true }, { amount: 120, usd: 120, isWhole: true }],
  ['150', {}, 'aboveMost'],
  ['121', { max: 500, isPartPayment: true }, 'aboveDue'],
  ['', {}, 'invalid'],
  ['0', {}, 'invalid'],
  ['.', {}, 'invalid'],
  ['12.345', {}, 'invalid'],
  ['100.5', { currency: yen, due: 500, max: 200 }, 'invalid'],
  ['151', { currency: yen, due: 500, max: 200 }, { amount: 151, usd: 1, isWhole: false }],
])('of what is due "%s" is paid', (typed, more, portion) => {
  expect(portionOf({ ...terms, ...more }, typed)).toEqual(portion);
});
