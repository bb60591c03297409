import { ClientInfo } from '../../../core/session/client-info';
import { sampleMethod, sampleOrderData } from '../need-info.fixture';
import { defaultDeclaration, withDeclaredPercent, withDeclaredValue } from './declaration';

const [GERMANY, AMERICA] = [24, 103];
const [POST, EU_METHOD] = [6, 106];
const yen = { ...ClientInfo.instance.defaultCurrency, rate: 150, scale: 0 };
const method = (id: number, minPrice = 20) => sampleMethod(id, { defaultInvoice: { goodsValue: 100, minPrice } });

it.each([
  ['the requested value', AMERICA, POST, 60, { goodsValue: 60, goodsValuePercent: 60, appliedMinimum: undefined }],
  ['at most the price of the goods', AMERICA, POST, 900, { goodsValue: 100, goodsValuePercent: 100 }],
  [
    'at least the minimum of the method',
    AMERICA,
    POST,
    5,
    { goodsValue: 20, goodsValuePercent: 20, appliedMinimum: 'method' },
  ],
  ['the minimum if the value is not a number', AMERICA, POST, NaN, { goodsValue: 20, appliedMinimum: 'method' }],
  [
    'at least fifty dollars with a special method to the European Union',
    GERMANY,
    EU_METHOD,
    30,
    { goodsValue: 50, appliedMinimum: 'union' },
  ],
])('declares %s', (_, country, id, requested, expected) => {
  const orderData = sampleOrderData(country);
  const proposed = defaultDeclaration(orderData, method(id));
  expect(proposed).toMatchObject({ goodsValue: 100, goodsValuePercent: 100 });
  expect(withDeclaredValue(proposed, requested, orderData, method(id))).toMatchObject(expected);
  expect(withDeclaredPercent(proposed, requested, orderData, method(id))).toMatchObject(expected);
});

it('never declares more than the price of a small order', () => {
  const orderData = sampleOrderData(GERMANY, { productAmount: 30, productAmountRate: 30 });
  const small = sampleMethod(EU_METHOD, { defaultInvoice: { goodsValue: 30, minPrice: 10 } });
  const proposed = defaultDeclaration(orderData, small);
  expect(proposed).toMatchObject({ goodsValue: 30, goodsValuePercent: 100 });
  expect(withDeclaredValue(proposed, 10, orderData, small)).toMatchObject({ goodsValue: 30, appliedMinimum: 'union' });
});

it('declares a value in yen as a percentage with two decimals', () => {
  const orderData = sampleOrderData(AMERICA, { productAmountRate: 15_000, currency: yen });
  const proposed = defaultDeclaration(orderData, method(POST, 0));
  expect(withDeclaredValue(proposed, 1851, orderData, method(POST, 0))).toMatchObject({
    goodsValue: 1851,
    goodsValuePercent: 12.34,
  });
});
