import { UNITED_STATES } from '../../core/country-and-shipping-ids';
import { ClientInfo } from '../../core/session/client-info';
import { sampleMethod, sampleOrderData } from './need-info.fixture';
import { ShippingChoice } from './shipping-choice.service';

it.each([
  ['available', {}, 1],
  ['not available', { embargo: true }, undefined],
  ['not delivered to P.O. boxes', { poBoxDisabled: true }, undefined],
])('selects the method that the server proposes only if it can be chosen: %s', (_what, status, chosen) => {
  const choice = new ShippingChoice();
  const shippingMethodList = [sampleMethod(1, { status: { checked: true, ...status } }), sampleMethod(2)];
  choice.applyOrderData(sampleOrderData(24, { shippingMethodList }));
  expect(choice.checkedShippingMethod?.deliveryId).toBe(chosen);
});

it('keeps a declared value or percentage when the price of the goods changes', () => {
  const shippingMethodList = [sampleMethod(1, { status: { checked: true } })];
  const choice = new ShippingChoice();
  const updatePrice = (dollars: number) => {
    const goods = { productAmount: dollars, productAmountRate: dollars };
    choice.applyOrderData(sampleOrderData(24, { shippingMethodList, ...goods }));
    return choice.invoiceInfo.goodsValue;
  };
  updatePrice(1137.77);
  choice.declareValue('333');
  expect([updatePrice(1137.77), updatePrice(2000), updatePrice(200)]).toEqual([333, 333, 200]);
  choice.declarePercent('50');
  expect([updatePrice(200), updatePrice(300)]).toEqual([100, 150]);
});

it('takes over a new proposal of the server, but not in place of what the customer has chosen', () => {
  const choice = new ShippingChoice();
  const load = (countryId: number, proposedId: number, goodsValue: number) => {
    const methodOf = (id: number) =>
      sampleMethod(id, { status: { checked: id === proposedId }, defaultInvoice: { goodsValue } });
    choice.applyOrderData(sampleOrderData(countryId, { shippingMethodList: [1, 2, 3].map(methodOf) }));
    return [choice.checkedShippingMethod?.deliveryId, choice.invoiceInfo.goodsValue];
  };
  expect(load(24, 1, 100)).toEqual([1, 100]);
  // the customer has corrected the address, or the price has changed
  expect(load(24, 2, 60)).toEqual([2, 60]);
  choice.clickSelectShippingMethod(choice.needInfo!.shippingMethodList[2]);
  choice.declareValue(80);
  expect(load(24, 1, 60)).toEqual([3, 80]);
  // the same address in another country
  expect(load(UNITED_STATES, 1, 50)).toEqual([1, 50]);
  choice.declareValue(40);
  expect(load(UNITED_STATES, 2, 60)).toEqual([1, 40]);
});

it('declares the company of the address, also when the customer adds or removes it at the checkout', () => {
  const choice = new ShippingChoice();
  const declared = ['', 'Opal & Sons', undefined].map((companyName) => {
    choice.applyOrderData(sampleOrderData(24, {}, { companyName }));
    return choice.invoiceInfo.companyName;
  });
  expect(declared).toEqual(['', 'Opal & Sons', '']);
});

it.each([
  [2400, false],
  [2600, true],
])('requires a company name for goods of %i dollars in another currency: %s', (dollars, isRequired) => {
  const yen = { ...ClientInfo.instance.defaultCurrency, rate: 150, scale: 0 };
  const goods = { productAmount: dollars, productAmountRate: dollars * yen.rate };
  const shippingMethodList = [sampleMethod(1, { status: { checked: true } })];
  const choice = new ShippingChoice();
  choice.applyOrderData(sampleOrderData(UNITED_STATES, { currency: yen, shippingMethodList, ...goods }));
  choice.declarePercent('100');
  expect(choice.needsCompanyForCustoms).toBe(isRequired);
});
