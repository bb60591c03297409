import { sampleMethod, sampleNeed } from './sample-need';
import { ShippingChoice } from './shipping-choice.service';

it.each([
  ['on offer', {}, 1],
  ['not on offer', { embargo: true }, undefined],
  ['not for a post office box', { poBoxDisabled: true }, undefined],
])('the method that the shop proposes is chosen: %s', (_what, status, chosen) => {
  const choice = new ShippingChoice();
  const shippingMethodList = [sampleMethod(1, { status: { checked: true, ...status } }), sampleMethod(2)];
  choice.takeOver(sampleNeed(24, { shippingMethodList }));
  expect(choice.checkedShippingMethod?.deliveryId).toBe(chosen);
});
