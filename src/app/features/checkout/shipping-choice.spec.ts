import { UNITED_STATES } from '../../core/country-and-shipping-ids';
import { ClientInfo } from '../../core/session/client-info';
import { sampleMethod, sampleNeed } from './need-info.fixture';
import { ShippingChoice } from './shipping-choice.service';

it.each([
  ['on offer', {}, 1],
  ['not on offer', { embargo: true }, undefined],
  ['not for a post office box', { poBoxDisabled: true }, undefined],
])('the method that the shop proposes is chosen: %s', (_what, status, chosen) => {
  const choice = new ShippingChoice();
  const shippingMethodList = [sampleMethod(1, { status: { checked: true, ...status } }), sampleMethod(2)];
  choice.applyNeedInfo(sampleNeed(24, { shippingMethodList }));
  expect(choice.checkedShippingMethod?.deliveryId).toBe(chosen);
});

it('what was declared stays: a value to the cent, a part as a part', () => {
  const shippingMethodList = [sampleMethod(1, { status: { checked: true } })];
  const choice = new ShippingChoice();
  const look = (dollars: number) => {
    const goods = { productAmount: dollars, productAmountRate: dollars };
    choice.applyNeedInfo(sampleNeed(24, { shippingMethodList, ...goods }));
    return choice.invoiceInfo.goodsValue;
  };
  look(1137.77);
  choice.declareValue('333');
  expect([look(1137.77), look(2000), look(200)]).toEqual([333, 333, 200]);
  choice.declarePercent('50');
  expect([look(200), look(300)]).toEqual([100, 150]);
});

it.each([
  [2400, false],
  [2600, true],
])('customs want to know the company behind goods for %i dollars: %s, in every currency', (dollars, isWanted) => {
  const yen = { ...ClientInfo.instance.defaultCurrency, rate: 150, scale: 0 };
  const goods = { productAmount: dollars, productAmountRate: dollars * yen.rate };
  const shippingMethodList = [sampleMethod(1, { status: { checked: true } })];
  const choice = new ShippingChoice();
  choice.applyNeedInfo(sampleNeed(UNITED_STATES, { currency: yen, shippingMethodList, ...goods }));
  choice.declarePercent('100');
  expect(choice.needsCompanyForCustoms).toBe(isWanted);
});
