import { OrderButtonState, OrderDetail, OrderPriceSummary, OrderShippingInfo } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { Currency } from '../../../core/records/session';
import { footButtons } from './foot-buttons';
import { shippingMethodText } from './free-shipping';
import { moneyLines } from './money-lines';
import { productIdsOf } from './order-parcels.service';
import { taxNumbers } from './tax-numbers';

const prices: OrderPriceSummary = { productCost: 50, shippingFee: 10, orderTotal: 60, totalPaid: 60 };

function order(priceSummary: Partial<OrderPriceSummary> = {}, more: Partial<OrderDetail> = {}): OrderDetail {
  return {
    orderId: 1,
    orderDate: '',
    status: OrderStatus.Preparing,
    priceSummary: { ...prices, ...priceSummary },
    btnState: {} as OrderButtonState,
    orderReviewStatus: 'NONE',
    appCurrency: {} as Currency,
    shippingId: 100,
    shippingName: 'DHL',
    ukVatFeePercent: 23,
    ...more,
  };
}

const findLine = (label: string, detail: OrderDetail, countryId?: number) =>
  moneyLines(detail, countryId).find((row) => row.label === label);

it.each<[string, Partial<OrderPriceSummary>, string, string | undefined]>([
  [
    'adds both shipping discounts, up to 100 %',
    { shippingRebate: 60, vipRebate: 50 },
    'Total Shipping Cost:',
    '(100% off)',
  ],
  ['shows the VIP discount alone', { vipRebate: 20 }, 'Total Shipping Cost:', '(20% off)'],
  ['ignores a VIP rebate of 100 %', { vipRebate: 100, shippingRebate: 10 }, 'Total Shipping Cost:', '(10% off)'],
  [
    'shows the overweight cost of free shipping',
    { freeShipping: true, weightLimite: 2, otherFee: 3 },
    'Overweight Cost:',
    '3.00',
  ],
  ['shows the handling fee of free shipping', { freeShipping: true, otherFee: 3 }, 'Handling Fee:', '3.00'],
  ['labels the VAT with its rate', { ukVat: 5, otherTaxFees: 0 }, 'VAT(23%):', '5.00'],
  ['labels other taxes', { ukVat: 5, otherTaxFees: 5 }, 'Taxes (Other Tax Fees):', '5.00'],
  ['labels VAT together with other taxes', { ukVat: 5, otherTaxFees: 2 }, 'Taxes (23% VAT + Other Tax Fees):', '5.00'],
  ['shows a received payment', { toBeConfirm: 0 }, 'Total Paid:', '60.00'],
  [
    'shows a payment that is being confirmed',
    { toBeConfirm: 60, totalPaid: 0 },
    'Total Paid:',
    'US $60.00 (Payment Confirming)',
  ],
  [
    'adds a payment that is being confirmed',
    { toBeConfirm: 20, totalPaid: 40 },
    'Total Paid:',
    '$40.00 + US $20.00 (Payment Confirming)',
  ],
  ['shows a refund', { refundYou: 7.25 }, 'We Need To Refund You:', '7.25'],
  ['hides a refund of 0', { refundYou: 0 }, 'We Need To Refund You:', undefined],
])('cost summary: %s', (_, priceSummary, label, amount) => {
  const found = findLine(label, order(priceSummary))?.amount;
  if (amount) expect(found).toContain(amount);
  else expect(found).toBeUndefined();
});

it('labels taxes as duty for the USA and with 15 % for the tax collecting method', () => {
  expect(findLine('Duty:', order({ ukVat: 5 }), 103)).toBeDefined();
  expect(findLine('VAT(15%):', order({ ukVat: 5 }, { shippingId: 429 }), 89)).toBeDefined();
});

const ALL: OrderButtonState = {
  showConfirmReceived: true,
  showSubmitTicket: true,
  showPayNow: true,
  showReview: true,
  showReOrder: true,
  showCancel: true,
};

it.each<[OrderStatus, number, string[]]>([
  [OrderStatus.Pending, 5, ['cancel', 'pay']],
  [OrderStatus.Preparing, 0, ['cancel']],
  [OrderStatus.Packing, 5, []],
  [OrderStatus.Sent, 0, ['receive', 'review']],
  [OrderStatus.Finished, 0, ['review', 'reOrder']],
  [OrderStatus.Cancelled, 0, ['reOrder']],
])('an order with status %i and %i left to pay offers %o', (status, stillNeedToPay, actions) => {
  const found = footButtons(order({ stillNeedToPay }, { status, btnState: ALL }));
  expect(found.map(({ action }) => action)).toEqual(actions);
});

it.each<[string, Partial<OrderPriceSummary>, OrderStatus, number, string]>([
  ['is the name if shipping is not free', {}, OrderStatus.Preparing, 100, 'DHL'],
  [
    'has no name if shipping is free and the order is not sent yet',
    { freeShipping: true },
    OrderStatus.Preparing,
    100,
    'Free Shipping',
  ],
  ['has the name once a free order is sent', { freeShipping: true }, OrderStatus.Finished, 100, 'Free Shipping (DHL)'],
  [
    'has the name of certain methods from the start',
    { freeShipping: true },
    OrderStatus.Preparing,
    457,
    'Free Shipping (DHL)',
  ],
  [
    'has the name if the weight for free shipping is limited',
    { freeShipping: true, weightLimite: 2 },
    OrderStatus.Preparing,
    100,
    'Free Shipping (DHL)',
  ],
])('the text of the shipping method %s', (_, priceSummary, status, id, text) => {
  expect(shippingMethodText(order(priceSummary, { status }), id, 'DHL')).toBe(text);
});

it.each<[Partial<OrderShippingInfo>, string[]]>([
  [{ taxType: 2, taxCode: 'IE1', anotherTaxCode: 'V2' }, ['EORI No. IE1', 'VAT Code V2']],
  [{ taxType: 6, taxCode: 'P1', anotherTaxCode: 'V2' }, ['CCIC No. P1']],
  [{ taxType: 1, taxCode: 'V1' }, ['VAT Code V1']],
  [{ taxType: 32, taxCode: '  ', anotherTaxType: 31, anotherTaxCode: 'Lind' }, ['Entity Name Lind']],
])('returns the tax numbers for %o', (info, numbers) => {
  expect(taxNumbers(info as OrderShippingInfo).map(({ label, code }) => `${label} ${code}`)).toEqual(numbers);
});

it.each([
  [
    [{ productIds: undefined }, { productIds: '4,5' }, null],
    ['0', '4,5', '0'],
  ],
  [[{ productIds: undefined }, { productIds: undefined }], []],
])('builds the request parameter for the items of parcels with %o', (parcels, ids) => {
  expect(productIdsOf(parcels)).toEqual(ids);
});
