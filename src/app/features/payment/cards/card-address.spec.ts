import { cardPageUrl, cardPageUrlWithEncodeUri, jsonValue } from './card-page-url';

const query = { cash: 0, coupon: 'A&B 5', none: undefined };

it('encodes the URL of the payment page as each card company expects it', () => {
  expect(cardPageUrl('https://app/pay', query)).toBe('https://app/pay?cash=&coupon=A%26B%205&none=&');
  // the postal address is encoded twice, as the server expects
  const address = jsonValue({ zip: '97 214' });
  expect(cardPageUrlWithEncodeUri('https://app/pay', { address, cash: 0 })).toBe(
    'https://app/pay?address=%257B%2522zip%2522%253A%252297%2520214%2522%257D&cash=0',
  );
  expect(jsonValue(undefined)).toBe('null');
});
