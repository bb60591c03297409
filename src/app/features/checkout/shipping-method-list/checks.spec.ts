import { ShippingMethod } from '../../../core/records/shipping';
import { sampleMethod, sampleOrderData } from '../need-info.fixture';
import { InvoiceInfo, ShippingChoice } from '../shipping-choice.service';
import { checksOf } from './checks';

const [GERMANY, AUSTRALIA, AMERICA] = [24, 6, 103];

/** Returns the choice of a method for goods of this value in US dollars. */
function choose(country: number, method: ShippingMethod, dollars = 100, address = {}): ShippingChoice {
  const choice = new ShippingChoice();
  const chosen = { ...method, status: { checked: true, ...method.status }, defaultInvoice: { goodsValue: dollars } };
  Object.assign(chosen.defaultInvoice, method.defaultInvoice);
  const goods = { productAmount: dollars, productAmountRate: dollars, shippingMethodList: [chosen, sampleMethod(1)] };
  choice.applyOrderData(sampleOrderData(country, { ...goods, invoice: {} }, address));
  return choice;
}

const forCompanies = sampleMethod(6, { clue: { showRmCompTip: true } });
const post = sampleMethod(30, { defaultInvoice: { limitPrice: 650 } });
const withCompany = { companyName: 'Opal' };

it.each<[string, string[], ShippingChoice, Partial<InvoiceInfo>?]>([
  ['a method without conditions', [], choose(GERMANY, sampleMethod(6))],
  ['a method for companies without a company name', ['companyName'], choose(GERMANY, forCompanies)],
  ['a method for companies with a typed company name', [], choose(GERMANY, forCompanies), withCompany],
  ['a method for companies with a company name in the address', [], choose(GERMANY, forCompanies, 100, withCompany)],
  ['more than 2,500 dollars to the United States', ['companyName'], choose(AMERICA, sampleMethod(6), 2501)],
  ['2,500 dollars to the United States', [], choose(AMERICA, sampleMethod(6), 2500)],
  [
    'more than 2,500 dollars, with duty paid by the shop',
    [],
    choose(AMERICA, sampleMethod(6, { status: { freeDuty: true } }), 2501),
  ],
  ['too much for the Australian post', ['goodsValue'], choose(AUSTRALIA, post, 650)],
  ['the highest value for the Australian post', [], choose(AUSTRALIA, post, 649)],
  [
    'too much for the Australian post, with duty paid by the shop',
    [''],
    choose(AUSTRALIA, { ...post, status: { freeDuty: true } }, 650),
  ],
  [
    "an invalid email address of the customer's forwarder",
    ['agentEmail'],
    choose(GERMANY, sampleMethod(17)),
    { agentEmail: 'lee@' },
  ],
  ['a blank email address', [], choose(GERMANY, sampleMethod(17)), { agentEmail: ' ' }],
])('finds the wrong fields for %s: %j', (_, fields, choice, enteredTexts) => {
  Object.assign(choice.invoiceInfo, enteredTexts);
  const wrong = checksOf(choice).filter(([, isWrong]) => isWrong);
  expect(wrong.map(([field]) => field)).toEqual(fields);
});

it('keeps the method and the entered texts when the data for the same address is loaded again', () => {
  const choice = choose(GERMANY, sampleMethod(6));
  choice.clickSelectShippingMethod(choice.needInfo!.shippingMethodList[1]);
  choice.declarePercent('40');
  Object.assign(choice.invoiceInfo, { orderRemark: 'Please ring.', mainTaxCode: 'DE1' });
  choice.applyOrderData(choice.needInfo!);
  expect(choice.checkedShippingMethod?.deliveryId).toBe(1);
  expect(choice.invoiceInfo).toMatchObject({ goodsValue: 40, orderRemark: 'Please ring.', mainTaxCode: 'DE1' });

  choice.applyOrderData(sampleOrderData(AMERICA, { shippingMethodList: [] }, { id: 8, cPFCode: 'US1' }));
  expect(choice.checkedShippingMethod).toBeUndefined();
  expect(choice.invoiceInfo).toMatchObject({ orderRemark: 'Please ring.', mainTaxCode: 'US1' });
});
