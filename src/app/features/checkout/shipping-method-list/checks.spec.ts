import { ShippingMethod } from '../../../core/records/shipping';
import { sampleMethod, sampleNeed } from '../need-info.fixture';
import { InvoiceInfo, ShippingChoice } from '../shipping-choice.service';
import { checksOf } from './checks';

const [GERMANY, AUSTRALIA, AMERICA] = [24, 6, 103];

/** A customer's order of goods for so many dollars. */
function choose(country: number, method: ShippingMethod, dollars = 100, address = {}): ShippingChoice {
  const choice = new ShippingChoice();
  const chosen = { ...method, status: { checked: true, ...method.status }, defaultInvoice: { goodsValue: dollars } };
  Object.assign(chosen.defaultInvoice, method.defaultInvoice);
  const goods = { productAmount: dollars, productAmountRate: dollars, shippingMethodList: [chosen, sampleMethod(1)] };
  choice.applyNeedInfo(sampleNeed(country, { ...goods, invoice: {} }, address));
  return choice;
}

const forCompanies = sampleMethod(6, { clue: { showRmCompTip: true } });
const post = sampleMethod(30, { defaultInvoice: { limitPrice: 650 } });
const opal = { companyName: 'Opal' };

it.each<[string, string[], ShippingChoice, Partial<InvoiceInfo>?]>([
  ['all is well', [], choose(GERMANY, sampleMethod(6))],
  ['a method for companies', ['companyName'], choose(GERMANY, forCompanies)],
  ['a company that was typed', [], choose(GERMANY, forCompanies), opal],
  ['a company that the address has', [], choose(GERMANY, forCompanies, 100, opal)],
  ['more than 2,500 dollars to the United States', ['companyName'], choose(AMERICA, sampleMethod(6), 2501)],
  ['2,500 dollars', [], choose(AMERICA, sampleMethod(6), 2500)],
  ['the shop pays duty', [], choose(AMERICA, sampleMethod(6, { status: { freeDuty: true } }), 2501)],
  ['too much for the Australian post', ['goodsValue'], choose(AUSTRALIA, post, 650)],
  ['not too much', [], choose(AUSTRALIA, post, 649)],
  ["a forwarder's wrong address", ['agentEmail'], choose(GERMANY, sampleMethod(17)), { agentEmail: 'lee@' }],
  ['none', [], choose(GERMANY, sampleMethod(17)), { agentEmail: ' ' }],
])('%s: %j', (_, fields, choice, typed) => {
  Object.assign(choice.invoiceInfo, typed);
  const wrong = checksOf(choice).filter(([, isWrong]) => isWrong);
  expect(wrong.map(([field]) => field)).toEqual(fields);
});

it('what was chosen and typed outlasts another look at the same address', () => {
  const choice = choose(GERMANY, sampleMethod(6));
  choice.clickSelectShippingMethod(choice.needInfo!.shippingMethodList[1]);
  choice.declarePercent('40');
  Object.assign(choice.invoiceInfo, { orderRemark: 'Please ring.', mainTaxCode: 'DE1' });
  choice.applyNeedInfo(choice.needInfo!);
  expect(choice.checkedShippingMethod?.deliveryId).toBe(1);
  expect(choice.invoiceInfo).toMatchObject({ goodsValue: 40, orderRemark: 'Please ring.', mainTaxCode: 'DE1' });

  choice.applyNeedInfo(sampleNeed(AMERICA, { shippingMethodList: [] }, { id: 8, cPFCode: 'US1' }));
  expect(choice.checkedShippingMethod).toBeUndefined();
  expect(choice.invoiceInfo).toMatchObject({ orderRemark: 'Please ring.', mainTaxCode: 'US1' });
});
