import { OrderButtonState, OrderDetail, OrderPriceSummary, OrderShippingInfo } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { Currency } from '../../../core/records/session';
import { footButtons } from './foot-buttons';
import { methodText } from './free-shipping';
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

const line = (label: string, of: OrderDetail, countryId?: number) =>
  moneyLines(of, countryId).find((each) => each.label === label);

it.each<[string, Partial<OrderPriceSummary>, string, string | undefined]>([
  ['both discounts, at most all of it', { shippingRebate: 60, vipRebate: 50 }, 'Total Shipping Cost:', '(100% off)'],
  ['the VIP discount alone', { vipRebate: 20 }, 'Total Shipping Cost:', '(20% off)'],
  ['a VIP rebate of 100 is none', { vipRebate: 100, shippingRebate: 10 }, 'Total Shipping Cost:', '(10% off)'],
  ['free, but too heavy', { freeShipping: true, weightLimite: 2, otherFee: 3 }, 'Overweight Cost:', '3.00'],
  ['free, but for handling', { freeShipping: true, otherFee: 3 }, 'Handling Fee:', '3.00'],
  ['value-added tax', { ukVat: 5, otherTaxFees: 0 }, 'VAT(23%):', '5.00'],
  ['other taxes alone', { ukVat: 5, otherTaxFees: 5 }, 'Taxes (Other Tax Fees):', '5.00'],
  ['both', { ukVat: 5, otherTaxFees: 2 }, 'Taxes (23% VAT + Other Tax Fees):', '5.00'],
  ['nothing on its way', { toBeConfirm: 0 }, 'Total Paid:', '60.00'],
  ['all on its way', { toBeConfirm: 60, totalPaid: 0 }, 'Total Paid:', 'US $60.00 (Payment Confirming)'],
  ['part on its way', { toBeConfirm: 20, totalPaid: 40 }, 'Total Paid:', '$40.00 + US $20.00 (Payment Confirming)'],
  ['money that goes back', { refundYou: 7.25 }, 'We Need To Refund You:', '7.25'],
  ['nothing owed', { refundYou: 0 }, 'We Need To Refund You:', undefined],
])('money: %s', (_, priceSummary, label, amount) => {
  const found = line(label, order(priceSummary))?.amount;
  if (amount) expect(found).toContain(amount);
  else expect(found).toBeUndefined();
});

it('knows duties by the country, and one line by its own tax', () => {
  expect(line('Duty:', order({ ukVat: 5 }), 103)).toBeDefined();
  expect(line('VAT(15%):', order({ ukVat: 5 }, { shippingId: 429 }), 89)).toBeDefined();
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
])('an order in state %i with %i to pay offers %o', (status, stillNeedToPay, wishes) => {
  const found = footButtons(order({ stillNeedToPay }, { status, btnState: ALL }));
  expect(found.map(({ action: wish }) => wish)).toEqual(wishes);
});

it.each<[string, Partial<OrderPriceSummary>, OrderStatus, number, string]>([
  ['paid', {}, OrderStatus.Preparing, 100, 'DHL'],
  ['free and on its way to be packed', { freeShipping: true }, OrderStatus.Preparing, 100, 'Free Shipping'],
  ['free and gone', { freeShipping: true }, OrderStatus.Finished, 100, 'Free Shipping (DHL)'],
  ['free by a known line', { freeShipping: true }, OrderStatus.Preparing, 457, 'Free Shipping (DHL)'],
  ['free up to a weight', { freeShipping: true, weightLimite: 2 }, OrderStatus.Preparing, 100, 'Free Shipping (DHL)'],
])('the way of a parcel: %s', (_, priceSummary, status, id, text) => {
  expect(methodText(order(priceSummary, { status }), id, 'DHL')).toBe(text);
});

it.each<[Partial<OrderShippingInfo>, string[]]>([
  [{ taxType: 2, taxCode: 'IE1', anotherTaxCode: 'V2' }, ['EORI No. IE1', 'VAT Code V2']],
  [{ taxType: 6, taxCode: 'P1', anotherTaxCode: 'V2' }, ['CCIC No. P1']],
  [{ taxType: 1, taxCode: 'V1' }, ['VAT Code V1']],
  [{ taxType: 32, taxCode: '  ', anotherTaxType: 31, anotherTaxCode: 'Lind' }, ['Entity Name Lind']],
])('customs hear %o', (info, numbers) => {
  expect(taxNumbers(info as OrderShippingInfo).map(({ label, code }) => `${label} ${code}`)).toEqual(numbers);
});

it.each([
  [
    [{ productIds: undefined }, { productIds: '4,5' }, null],
    ['0', '4,5', '0'],
  ],
  [[{ productIds: undefined }, { productIds: undefined }], []],
])('asks for the goods of parcels with %o', (parcels, ids) => {
  expect(productIdsOf(parcels)).toEqual(ids);
});
