import { ClientInfo } from '../../../core/session/client-info';
import { sampleMethod, sampleNeed } from '../need-info.fixture';
import { declarePercent, declareValue, defaultDeclaration } from './declaration';

const [GERMANY, AMERICA] = [24, 103];
const [POST, EU_LINE] = [6, 106];
const yen = { ...ClientInfo.instance.defaultCurrency, rate: 150, scale: 0 };
const method = (id: number, minPrice = 20) => sampleMethod(id, { defaultInvoice: { goodsValue: 100, minPrice } });

it.each([
  ['what the customer says', AMERICA, POST, 60, { goodsValue: 60, goodsValuePercent: 60, raisedBy: undefined }],
  ['not more than the goods cost', AMERICA, POST, 900, { goodsValue: 100, goodsValuePercent: 100 }],
  ['not less than the method allows', AMERICA, POST, 5, { goodsValue: 20, goodsValuePercent: 20, raisedBy: 'method' }],
  ['no number', AMERICA, POST, NaN, { goodsValue: 20, raisedBy: 'method' }],
  ['fifty dollars in the European Union', GERMANY, EU_LINE, 30, { goodsValue: 50, raisedBy: 'union' }],
])('declares %s', (_, country, id, wished, expected) => {
  const need = sampleNeed(country);
  const first = defaultDeclaration(need, method(id));
  expect(first).toMatchObject({ goodsValue: 100, goodsValuePercent: 100 });
  expect(declareValue(first, wished, need, method(id))).toMatchObject(expected);
  expect(declarePercent(first, wished, need, method(id))).toMatchObject(expected);
});

it('never declares a small order above its worth', () => {
  const need = sampleNeed(GERMANY, { productAmount: 30, productAmountRate: 30 });
  const small = sampleMethod(EU_LINE, { defaultInvoice: { goodsValue: 30, minPrice: 10 } });
  const first = defaultDeclaration(need, small);
  expect(first).toMatchObject({ goodsValue: 30, goodsValuePercent: 100 });
  expect(declareValue(first, 10, need, small)).toMatchObject({ goodsValue: 30, raisedBy: 'union' });
});

it('parts of a percent count in yen, too', () => {
  const need = sampleNeed(AMERICA, { productAmountRate: 15_000, currency: yen });
  const first = defaultDeclaration(need, method(POST, 0));
  expect(declareValue(first, 1851, need, method(POST, 0))).toMatchObject({
    goodsValue: 1851,
    goodsValuePercent: 12.34,
  });
});
