import { VatSetting } from '../../../core/records/checkout';
import { CouponOption } from '../../../core/records/coupon';
import { ShippingMethod } from '../../../core/records/shipping';
import { ClientInfo } from '../../../core/session/client-info';
import { defaultDeclaration } from '../customs/declaration';
import { TaxCodes, taxCodesOf } from '../customs/tax-codes';
import { ShippingMethodNeedInfo } from '../need-info';
import { sampleMethod, sampleOrderData, sampleParcel } from '../need-info.fixture';
import { CheckoutSummary, Credits, summaryOf } from './order-summary';
import { summaryLines } from './summary-lines';

const [AUSTRALIA, GERMANY, BRITAIN, NORWAY, AMERICA, CANARIES] = [6, 24, 35, 75, 103, 261];
const [DHL, UPS, POST, TAX_COLLECTING_METHOD] = [1, 2, 6, 429];
const noCredits: Credits = { giftCards: [], isUseCash: false };

interface Case {
  country?: number;
  method?: ShippingMethod;
  dollars?: number;
  vat?: Partial<VatSetting>;
  address?: object;
  codes?: Partial<TaxCodes>;
  more?: Partial<ShippingMethodNeedInfo>;
  credits?: Partial<Credits>;
  amounts?: object;
}

function summarize({
  country = GERMANY,
  method = sampleMethod(POST),
  dollars = 100,
  ...testCase
}: Case): CheckoutSummary {
  const { vat, address, codes, more, credits, amounts } = testCase;
  const orderData = sampleOrderData(country, { productAmount: dollars, productAmountRate: dollars, ...more }, address);
  const invoiceSetting = vat && { feePercent: 0.2, rate: 1, lowerThanAmount: 150, ...vat };
  orderData.totalPrice = { ...orderData.totalPrice, needPayProductAmount: dollars, invoiceSetting, ...amounts };
  const declared = {
    ...method,
    defaultInvoice: { goodsValue: dollars, shippingValue: method.fee, ...method.defaultInvoice },
  };
  const shipment = {
    parcel: sampleParcel(country, declared, dollars, orderData, address),
    declaration: defaultDeclaration(orderData, declared),
    taxCodes: { ...taxCodesOf(orderData.address), ...codes },
  };
  return summaryOf(orderData, shipment, { ...noCredits, ...credits });
}

const code = { mainTaxCode: 'GB1' };
const company = { companyName: 'Opal' };
const freeDuty = { status: { freeDuty: true } };

it.each<[string, number, Case]>([
  ['goods at the threshold', 30, { vat: {}, dollars: 150 }],
  ['goods above the threshold, taxed by the carrier', 0, { vat: {}, dollars: 150.01 }],
  ['a threshold in another currency', 0, { vat: { rate: 2 } }],
  [
    'shipping included in the declared value',
    22,
    { vat: {}, method: sampleMethod(POST, { defaultInvoice: { includeShippingFee: true } }) },
  ],
  ['a country without this tax', 0, {}],
  ['a setting without a threshold', 0, { vat: { lowerThanAmount: undefined } }],
  ['a setting without an exchange rate', 20, { vat: { rate: undefined } }],
  ['a setting without a tax rate', 0, { vat: { feePercent: undefined } }],
  ['duty paid', 0, { vat: {}, method: sampleMethod(POST, freeDuty) }],
  ["the customer's own forwarder", 0, { vat: {}, method: sampleMethod(17) }],
  ['a method that always collects its own tax', 135, { dollars: 900, method: sampleMethod(TAX_COLLECTING_METHOD) }],
  ['a tax number', 0, { country: BRITAIN, vat: { taxCodeAvoidVat: true }, codes: code }],
  ['a tax number that counts for another method only', 20, { vat: { taxAvoidVatDeliveryIds: '1' }, codes: code }],
  [
    'a tax number that counts for this method',
    0,
    { vat: { taxAvoidVatDeliveryIds: '1' }, codes: code, method: sampleMethod(DHL) },
  ],
  [
    'Norway, where only the other tax number counts',
    20,
    { country: NORWAY, vat: { taxCodeAvoidVat: true }, codes: code },
  ],
  ['a company with a method that is tax-free for companies', 0, { vat: { deliveryIds: '6' }, address: company }],
  ['the Canary Islands', 0, { country: CANARIES, vat: {} }],
  ['the Canary Islands with UPS', 20, { country: CANARIES, vat: {}, method: sampleMethod(UPS) }],
])('calculates the value-added tax for %s: %d', (_, amount, testCase) =>
  expect(summarize(testCase).vat.amount).toBe(amount),
);

const gst = { gstStatus: true };
it.each<[string, number, Case]>([
  ['goods and shipping, less the coupon', 10.4, { credits: { coupon: { couponValue: 6 } as CouponOption } }],
  ['an order of 1,000 Australian dollars', 0, { dollars: 666.5 }],
  ['an order just below 1,000 Australian dollars', 67.6, { dollars: 666 }],
  ['a business', 0, { codes: { mainTaxCode: '51824753556' } }],
  ['duty paid', 0, { method: sampleMethod(POST, freeDuty) }],
])('calculates the Australian tax on %s: %d', (_, amount, testCase) =>
  expect(summarize({ country: AUSTRALIA, more: gst, ...testCase }).gst).toBe(amount),
);

it('adds duty to small packages to the United States only', () => {
  const usaTariffSetting = {
    openSmallPackageDuty: true,
    smallPackageDutyShippingIds: '6',
    smallPackageDutyRate: 0.1,
    // some servers send settings as text
    smallPackageDutyFee: '0.5',
  };
  const currency = { ...ClientInfo.instance.defaultCurrency, rate: 2 };
  expect(summarize({ country: AMERICA, more: { usaTariffSetting, currency, productAmountRate: 200 } }).duty).toBe(21);
  expect(summarize({ country: GERMANY, more: { usaTariffSetting } }).duty).toBe(0);
});

const methodWithOtherTaxes = (currencyId: number) =>
  sampleMethod(POST, { otherTaxFees: 3, vatOtherFeeSettings: { deliveryIds: '-1', currencyId, fee: 4 } });
it.each<[string, number | undefined, Case]>([
  ["in the customer's currency", 4, { vat: {}, method: methodWithOtherTaxes(1) }],
  ['in another currency', 3, { vat: {}, method: methodWithOtherTaxes(2) }],
  ['without value-added tax', undefined, { method: methodWithOtherTaxes(1) }],
])('returns other taxes %s: %s', (_, amount, testCase) => expect(summarize(testCase).otherTaxes).toBe(amount));

const couponOf = (couponValue: number) => ({ couponValue }) as CouponOption;
it.each<[string, Credits, Partial<CheckoutSummary>]>([
  ['no credits', noCredits, { total: 110, cash: 0, stillNeed: 110 }],
  ['cash', { ...noCredits, isUseCash: true }, { cash: 15, stillNeed: 95 }],
  ['a coupon, for goods only', { ...noCredits, coupon: couponOf(500) }, { coupon: 100, stillNeed: 10 }],
  [
    'gift cards before cash',
    { giftCards: [couponOf(60), couponOf(60)], isUseCash: true },
    { giftCards: 110, cash: 0, stillNeed: 0 },
  ],
])('subtracts credits from the total: %s', (_, credits, expected) =>
  expect(summarize({ credits, amounts: { balance: 15 } })).toMatchObject(expected),
);

it('adds all costs to the total', () => {
  const usaTariffSetting = { openSmallPackageDuty: true, smallPackageDutyShippingIds: '6', smallPackageDutyFee: 9 };
  const more = { usaTariffSetting, gstStatus: true };
  const testCase = { country: AMERICA, vat: {}, method: methodWithOtherTaxes(1), more, amounts: { fee: 2.5 } };
  const { freight, gst, vat, otherTaxes, duty, total } = summarize(testCase);
  expect([freight, gst, vat.amount, otherTaxes, duty, total]).toEqual([
    10,
    11,
    20,
    4,
    9,
    100 + 2.5 + 10 + 11 + 20 + 4 + 9,
  ]);
});

it('only counts the goods if no shipping method is chosen', () => {
  const { freight, vat, gst, duty, total } = summaryOf(sampleOrderData(GERMANY), undefined, noCredits);
  expect([freight, vat.amount, gst, duty, total]).toEqual([0, 0, 0, 0, 100]);
});

it('lists the costs and the deductions', () => {
  const summary = summarize({
    vat: {},
    method: methodWithOtherTaxes(1),
    more: { minFreightRebateMap: { 6: { id: 1, reBate: 1, weightLimite: 2 } } },
    credits: { coupon: couponOf(5) },
  });
  const amounts = { count: 2, product: 120, save: 20, discount: 17, needPayProductAmount: 100, specialOffer: 1 };
  const lines = summaryLines(amounts, summary).map(({ label, amount }) => `${label} ${amount}`);
  expect(lines).toEqual([
    '2 Original Price: US $120.00',
    '(-)You Save: US $20.00 (17% off)',
    '2 Goods Cost: US $100.00',
    'Overweight Cost: US $0.00',
    '(+)Total Shipping Cost: US $10.00',
    'Taxes (20% VAT + Other Tax Fees): US $24.00',
    '(-)Coupon Redemption: US $5.00',
    '(-)APP Special offer: US $1.00',
    'Still Need to Pay: US $129.00',
  ]);
});
