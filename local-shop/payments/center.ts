import type { PaymentCenterInfo, PaymentVat } from '../../src/app/core/records/payment';
import type { Call } from '../call';
import { dueOf, type Order, paidOf, placedAt, totalOf } from '../orders';
import { NOT_TAKEN_BY_PAYPAL, PAYPAL_CLIENT } from '../paypal';
import { vatSetting } from '../shipping';
import { localizeCurrency, translate } from '../translations';
import { cashbackTerms } from './cashback';
import { LIMITS, limitText } from './methods';

const [EMIRATES, RUSSIA, AMERICA] = [2, 88, 103];

const HOURS_TO_PAY = 72;
/** Minimum value of orders that can be paid in several parts. */
const MIN_USD_FOR_PART_PAYMENT = 500;

const BANK_ACCOUNT = { Beneficiary: 'Zorvani Ltd.', 'Account No.': '0042 7719 3306', SWIFT: 'ZRVNXX22' };
const accountHtml = (lang: string) =>
  `<table>${Object.entries(BANK_ACCOUNT)
    .map(([label, value]) => `<tr><td>${translate(label, lang)}</td><td>${value}</td></tr>`)
    .join('')}</table>`;

/** Returns the currency for paying. The order's own currency keeps the exchange rate of the order. */
const currencyFor = (order: Order, { currency, lang }: Call) =>
  localizeCurrency(lang, order.currency.id === currency.id ? order.currency : currency);

export function paymentCenterRecord(order: Order, call: Call): PaymentCenterInfo {
  const { costs, coupon, address, shipping } = order;
  const country = address.countryId;
  const secondsToPay = HOURS_TO_PAY * 3600 - Math.round((Date.now() - Number(placedAt(order))) / 1000);
  return {
    appCurrency: currencyFor(order, call),
    needToPayAmount: dueOf(order),
    orderAmount: {
      productAmount: costs.goods + costs.packing,
      gst: costs.gst,
      ukVat: costs.vat + costs.duty + costs.otherTaxes,
      otherTaxFees: costs.otherTaxes,
      orderTotalAmount: totalOf(order),
      noGstOrderTotalAmount: costs.goods + costs.shipping,
      freightAmount: costs.shipping,
      totalPaidAmount: paidOf(order),
      couponPayAmount: coupon?.usd,
    },
    address: { ...address, orState: address.state },
    cashAccount: { balance: call.customer?.credit },
    zvProductAmount: costs.goods,
    selectedProductAmount: 0,
    orderNotBondCoupon: !order.isGiftCard && !coupon && !paidOf(order),
    invoiceInfo: vatOf(order),
    deliveryId: shipping.deliveryId,
    freeDuty: shipping.freeDuty,
    isPartPayment: totalOf(order) >= MIN_USD_FOR_PART_PAYMENT,
    lastPayTime: Math.max(0, secondsToPay),
    // gift cards get no cashback
    paymentDiscountTip: order.isGiftCard ? null : cashbackTerms,
    paypalClientId: PAYPAL_CLIENT,
    payPalNoSupportCurr: NOT_TAKEN_BY_PAYPAL,
    paypalMaxAmountJsonString: limitText(LIMITS.paypal.max),
    pingpongMaxAmountJsonString: limitText(LIMITS.pingPong.max),
    pCartMaxAmountJsonString: limitText(LIMITS.pCart.max),
    pacyMaxAmountJsonString: limitText(LIMITS.pacy.max),
    pCartMinAmount: LIMITS.pCart.min,
    pacyMinAmount: LIMITS.pacy.min,
    isPayoneer: country === EMIRATES,
    checkAccount: { name: 'Zorvani Ltd.', address: '1100 SW Washington Street, Portland, Oregon 97205, United States' },
    ruBankTransferHtml: accountHtml(call.lang),
    isUsShipping: country === AMERICA,
    isRuShipping: country === RUSSIA,
    cnyRate: 0.98,
    bankCNYCurrency: { id: 20, code: 'CNY', name: 'Chinese Yuan', rate: 7.1, sign: '¥', scale: 2 },
  };
}

/** Returns how the tax on the goods was calculated, or nothing if the shop collects no tax there. */
function vatOf({ address, costs, customs }: Order): PaymentVat | undefined {
  const setting = vatSetting(address.countryId!);
  if (!setting) return undefined;
  return {
    notGetVat: !costs.vat,
    subTotalPercent: 100,
    goodsValue: customs.goodsValue,
    shippingFee: customs.isFreightTaxed ? customs.freightValue : 0,
    rate: setting.rate,
    lowerThanAmount: setting.lowerThanAmount,
    vatCode: customs.mainCode,
    taxCodeAvoidVat: setting.taxCodeAvoidVat,
    feePercent: setting.feePercent,
  };
}
