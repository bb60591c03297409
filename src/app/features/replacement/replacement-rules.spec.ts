import { firstValueFrom, of } from 'rxjs';
import {
  PartOrderData,
  RefuseReplacementData,
  ReplacementCartData,
  ReplacementCartLine,
  ReplacementShippingOption,
} from '../../core/records/replacement';
import { PageData } from '../../core/response-state';
import { ClientInfo } from '../../core/session/client-info';
import { unavailableCodes } from './cart/unavailable-lines';
import { shippingPrice } from './delivery/shipping-price';
import { EmptyPageSkipper } from './list/empty-page-skipper';
import { qtyStep } from './list/replacement-lists';
import { cartBill, partBill, refusalBill } from './shared/bill';
import { currencyToShow, orderMoney } from './shared/order-money';
import { taxLabel } from './shared/taxes';

const dollar = ClientInfo.instance.defaultCurrency;

it('shows an order at its own rate, unless the customer uses another currency now', () => {
  const euro = { ...dollar, id: 2, rate: 0.9, sign: '€' };
  ClientInfo.instance.currency = { ...euro, rate: 0.8 };
  expect(orderMoney(12.5, currencyToShow(euro))).toBe('€11.25');
  ClientInfo.instance.currency = { ...dollar, id: 3, rate: 150, scale: 0, sign: '¥' };
  expect(orderMoney(12.5, currencyToShow(euro))).toBe('¥1,875');
});

it('shows 0 for several packages of a product without a price', () =>
  expect(orderMoney(3 * Number(undefined), dollar)).toBe('US $0.00'));

const option = (change: Partial<ReplacementShippingOption>, id = 1): ReplacementShippingOption => ({
  shipping: { id, name: 'DHL' },
  totalFreight: 8,
  totalFreightWithoutRebate: 10,
  ...change,
});

it.each<[string, ReplacementShippingOption, ReturnType<typeof shippingPrice>]>([
  ['both discounts', option({ rebate: 0.1, vipBate: 0.05 }), { now: 8, old: 10, discount: 15 }],
  ['discounts above 100 %', option({ rebate: 0.7, vipBate: 0.5 }), { now: 8, old: 10, discount: 100 }],
  ['a VIP discount of 1, which means none', option({ rebate: 0.2, vipBate: 1 }), { now: 8, old: 10, discount: 20 }],
  ['no discount', option({ rebate: 0, vipBate: 1 }), { now: 8, old: undefined, discount: 0 }],
  [
    'free shipping',
    option({ totalFreight: 0, rebate: 0.3, isFreeShipping: true, oldShippingOption: { totalFreightWithoutRebate: 9 } }),
    { now: 0, old: 9, discount: 100 },
  ],
  ['goods that the customer picks up', option({ isFreeShipping: true, rebate: 0.3 }, 17), { now: 8, discount: 0 }],
  ['no price yet', option({ totalFreight: -1 }), undefined],
])('calculates the price of a shipping method: %s', (_, given, price) => expect(shippingPrice(given)).toEqual(price));

it.each([
  // all taxes, other taxes among them, country (103: United States), kind of summary, label
  [5, 0, 103, 'cart', '(+)Duty'],
  [5, 0, 24, 'parts', '(+)VAT(5.5%)'],
  [5, 5, 24, 'cart', '(+)Taxes (Other Tax Fees):'],
  [5, 2, 24, 'parts', 'Taxes (5.5% VAT + Other Tax Fees):'],
  [5, 2, 103, 'cart', '(+)Duty:'],
  [5, 2, 103, 'parts', 'Duty:'],
  [5, 2, 103, 'refusal', '(+)Duty'],
] as const)(
  'labels taxes of %i, with other taxes of %i, for country %i in the summary "%s"',
  (taxes, otherTaxes, countryId, kind, label) => {
    const data = { country: { id: countryId }, countryId, ukVatFeePercent: 0.055 };
    expect(taxLabel(taxes, otherTaxes, data, kind)).toBe(label);
  },
);

const common = { appCurrency: dollar, country: { id: 103 }, countryId: 103 };
const labels = (lines: { label: string; amount: string }[]) => lines.map(({ label, amount }) => `${label} ${amount}`);

it('lists the costs of an order with replacements, with a back-order, and without the missing goods', () => {
  const cart = cartBill(
    {
      ...common,
      replacementCartsCount: 2,
      subtotal: 0,
      cartInfo: {
        deliveryId: 1,
        shippingName: 'DHL',
        freight: 14.95,
        reBate: 0.3,
        isMeetCurrentFreight: true,
        paidTotalFee: 154.34,
        stockoutPrice: 18.6,
        replacementPrice: 26.88,
        replacementRedemption: 5.38,
        replacementPayablePrice: 21.5,
        readyPrice: 99.6,
        couponPay: 6,
        orderPrice: 130.05,
      },
    } satisfies ReplacementCartData,
    () => undefined,
  );
  expect(labels(cart.parcels[0].linesAboveMethod).at(-1)).toBe('(+)Total Shipping Cost: US $14.95 (30% off)');
  expect(labels([...cart.parcels[0].linesBelowMethod, ...cart.totals])).toEqual([
    '(-)Coupon Redemption: US $6.00',
    'Order Total: US $130.05',
    '(-)Total Paid: US $154.34',
  ]);

  const info = { paidTotalFee: 50, unReadyProductAmount: 9, orderPrice: 60 };
  const ready = { readyDeliveryId: 1, readyShippingName: 'DHL', readyProductAmount: 40, readyFreight: 8 };
  const rest = { unReadyDeliveryId: 6, unReadyShippingName: 'Air Mail', unReadyFreight: 5 };
  const parts = partBill({
    ...common,
    partOrderInfo: { ...info, ...ready, ...rest, readyCouponPay: 3, readyCouponDiscount: 7.4, freightRedemption: 2 },
    listSubtotal: 49,
    orderReadyCount: 4,
    orderUnReadyCount: 1,
  } satisfies PartOrderData);
  expect(parts.parcels.map(({ method, productCount, kind }) => [method.id, productCount, kind])).toEqual([
    [6, 1, 2],
    [1, 4, 1],
  ]);
  expect(labels(parts.parcels[1].linesBelowMethod)).toEqual(['(-)Coupon Redemption: US $3.00 (7% off)']);
  expect(labels(parts.totals)[0]).toBe('Freight Redemption: US $2.00');

  const refusal = refusalBill({
    ...common,
    refuseInfo: { ...info, deliveryId: 1, shippingName: 'DHL', productAmount: 40, freight: 8 },
    listSubtotal: 49,
    orderReadyCount: 4,
  } satisfies RefuseReplacementData);
  expect(labels(refusal.parcels[0].linesAboveMethod)).toEqual([
    'Ready Product Total: US $40.00',
    'Shipping & Handling Fee of Ready Items: US $8.00',
  ]);
});

it('finds the replacements whose quantity is not available', () => {
  const line = (productCode: string, orderQty: number, stock: number, finalMinOrder = 1) =>
    ({ productCode, orderQty, stock, finalMinOrder }) as ReplacementCartLine;
  const lines = [line('A', 3, 3), line('B', 4, 3), line('C', 0, 0), line('D', 2, 9, 5)];
  expect(unavailableCodes(lines)).toEqual(['B', 'C', 'D']);
});

it('adds the minimum quantity first, then one package at a time', () => {
  expect([qtyStep(undefined, 5), qtyStep(3, 5), qtyStep(5, 5), qtyStep(10, 5), qtyStep(2)]).toEqual([5, 5, 1, 1, 1]);
});

it('skips empty pages in the middle of a list and does not request them again', async () => {
  vi.useFakeTimers();
  const requestedPages: number[] = [];
  const skipper = new EmptyPageSkipper();
  const fetchPage = (page: number) =>
    skipper.fetch(page, (at) => {
      requestedPages.push(at);
      return of<PageData<number>>({ datas: [2, 3].includes(at) ? [] : [at], page: at, size: 1, total: 5 });
    });
  const pages: unknown[] = [];
  for (const page of [1, 2, 3]) {
    const response = firstValueFrom(fetchPage(page));
    await vi.runAllTimersAsync();
    pages.push((await response)?.datas);
  }
  expect([pages, requestedPages]).toEqual([
    [[1], [4], [5]],
    [1, 2, 3, 4, 5],
  ]);
});
