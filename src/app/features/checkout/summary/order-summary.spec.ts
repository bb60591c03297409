import { VatSetting } from '../../../core/records/checkout';
import { CouponOption } from '../../../core/records/coupon';
import { ShippingMethod } from '../../../core/records/shipping';
import { ClientInfo } from '../../../core/session/client-info';
import { defaultDeclaration } from '../customs/declaration';
import { TaxCodes, taxCodesOf } from '../customs/tax-codes';
import { ShippingMethodNeedInfo } from '../need-info';
import { sampleMethod, sampleNeed, sampleParcel } from '../need-info.fixture';
import { CheckoutSummary, Credits, summaryOf } from './order-summary';
import { summaryLines } from './summary-lines';

const [AUSTRALIA, GERMANY, BRITAIN, NORWAY, AMERICA, CANARIES] = [6, 24, 35, 75, 103, 261];
const [DHL, UPS, POST, TAXED_LINE] = [1, 2, 6, 429];
const alone: Credits = { giftCards: [], isUseCash: false };

interface Case {
  country?: number;
  method?: ShippingMethod;
  dollars?: number;
  vat?: Partial<VatSetting>;
  address?: object;
  codes?: Partial<TaxCodes>;
  more?: Partial<ShippingMethodNeedInfo>;
  payments?: Partial<Credits>;
  amounts?: object;
}

function reckon({ country = GERMANY, method = sampleMethod(POST), dollars = 100, ...given }: Case): CheckoutSummary {
  const { vat, address, codes, more, payments, amounts } = given;
  const need = sampleNeed(country, { productAmount: dollars, productAmountRate: dollars, ...more }, address);
  const invoiceSetting = vat && { feePercent: 0.2, rate: 1, lowerThanAmount: 150, ...vat };
  need.totalPrice = { ...need.totalPrice, needPayProductAmount: dollars, invoiceSetting, ...amounts };
  const declared = {
    ...method,
    defaultInvoice: { goodsValue: dollars, shippingValue: method.fee, ...method.defaultInvoice },
  };
  const shipment = {
    parcel: sampleParcel(country, declared, dollars, need, address),
    declaration: defaultDeclaration(need, declared),
    codes: { ...taxCodesOf(need.address), ...codes },
  };
  return summaryOf(need, shipment, { ...alone, ...payments });
}

const code = { mainTaxCode: 'GB1' };
const company = { companyName: 'Opal' };
const freeDuty = { status: { freeDuty: true } };

it.each<[string, number, Case]>([
  ['goods up to the threshold', 30, { vat: {}, dollars: 150 }],
  ['above it the carrier collects', 0, { vat: {}, dollars: 150.01 }],
  ['the threshold in its own currency', 0, { vat: { rate: 2 } }],
  [
    'the way, where it is declared',
    22,
    { vat: {}, method: sampleMethod(POST, { defaultInvoice: { includeShippingFee: true } }) },
  ],
  ['no such tax there', 0, {}],
  ['duty paid', 0, { vat: {}, method: sampleMethod(POST, freeDuty) }],
  ['the own forwarder', 0, { vat: {}, method: sampleMethod(17) }],
  ['a line with a tax of its own, whatever the threshold', 135, { dollars: 900, method: sampleMethod(TAXED_LINE) }],
  ['a tax number', 0, { country: BRITAIN, vat: { taxCodeAvoidVat: true }, codes: code }],
  ['a tax number that helps with one method only', 20, { vat: { taxAvoidVatDeliveryIds: '1' }, codes: code }],
  ['with that method', 0, { vat: { taxAvoidVatDeliveryIds: '1' }, codes: code, method: sampleMethod(DHL) }],
  ['in Norway the other number counts', 20, { country: NORWAY, vat: { taxCodeAvoidVat: true }, codes: code }],
  ['a company with some methods', 0, { vat: { deliveryIds: '6' }, address: company }],
  ['the Canary Islands', 0, { country: CANARIES, vat: {} }],
  ['the Canary Islands with UPS', 20, { country: CANARIES, vat: {}, method: sampleMethod(UPS) }],
])('value-added tax, %s: %d', (_, amount, given) => expect(reckon(given).vat.amount).toBe(amount));

const gst = { gstStatus: true };
it.each<[string, number, Case]>([
  ['goods and shipping, less the coupon', 10.4, { payments: { coupon: { couponValue: 6 } as CouponOption } }],
  ['1,000 Australian dollars', 0, { dollars: 666.5 }],
  ['just less', 67.6, { dollars: 666 }],
  ['a business', 0, { codes: { mainTaxCode: '51824753556' } }],
  ['duty paid', 0, { method: sampleMethod(POST, freeDuty) }],
])('the Australian tax, %s: %d', (_, amount, given) =>
  expect(reckon({ country: AUSTRALIA, more: gst, ...given }).gst).toBe(amount),
);

it('the duty of the United States on a small package', () => {
  const usaTariffSetting = {
    openSmallPackageDuty: true,
    smallPackageDutyShippingIds: '6',
    smallPackageDutyRate: 0.1,
    smallPackageDutyFee: 0.5,
  };
  const currency = { ...ClientInfo.instance.defaultCurrency, rate: 2 };
  expect(reckon({ country: AMERICA, more: { usaTariffSetting, currency, productAmountRate: 200 } }).duty).toBe(21);
  expect(reckon({ country: GERMANY, more: { usaTariffSetting } }).duty).toBe(0);
});

const other = (currencyId: number) =>
  sampleMethod(POST, { otherTaxFees: 3, vatOtherFeeSettings: { deliveryIds: '-1', currencyId, fee: 4 } });
it.each<[string, number | undefined, Case]>([
  ['in the currency of the customer', 4, { vat: {}, method: other(1) }],
  ['in another one', 3, { vat: {}, method: other(2) }],
  ['only with the value-added tax', undefined, { method: other(1) }],
])('other taxes, %s: %s', (_, amount, given) => expect(reckon(given).otherTaxes).toBe(amount));

const worth = (couponValue: number) => ({ couponValue }) as CouponOption;
it.each<[string, Credits, Partial<CheckoutSummary>]>([
  ['nothing', alone, { total: 110, cash: 0, stillNeed: 110 }],
  ['cash', { ...alone, isUseCash: true }, { cash: 15, stillNeed: 95 }],
  ['a coupon pays goods only', { ...alone, coupon: worth(500) }, { coupon: 100, stillNeed: 10 }],
  [
    'gift cards before cash',
    { giftCards: [worth(60), worth(60)], isUseCash: true },
    { giftCards: 110, cash: 0, stillNeed: 0 },
  ],
])('%s pays along', (_, payments, expected) =>
  expect(reckon({ payments, amounts: { balance: 15 } })).toMatchObject(expected),
);

it('all that is added makes the total', () => {
  const usaTariffSetting = { openSmallPackageDuty: true, smallPackageDutyShippingIds: '6', smallPackageDutyFee: 9 };
  const more = { usaTariffSetting, gstStatus: true };
  const given = { country: AMERICA, vat: {}, method: other(1), more, amounts: { fee: 2.5 } };
  const { freight, gst, vat, otherTaxes, duty, total } = reckon(given);
  expect([freight, gst, vat.amount, otherTaxes, duty, total]).toEqual([
    10,
    11,
    20,
    4,
    9,
    100 + 2.5 + 10 + 11 + 20 + 4 + 9,
  ]);
});

it('without a method there are only goods', () => {
  const { freight, vat, gst, duty, total } = summaryOf(sampleNeed(GERMANY), undefined, alone);
  expect([freight, vat.amount, gst, duty, total]).toEqual([0, 0, 0, 0, 100]);
});

it('names what is added and what is taken off', () => {
  const summary = reckon({
    vat: {},
    method: other(1),
    more: { minFreightRebateMap: { 6: { id: 1, reBate: 1, weightLimite: 2 } } },
    payments: { coupon: worth(5) },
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
  ]);
});
