import { sampleMethod, sampleParcel } from '../need-info.fixture';
import { TaxCodes, withTaxCodes } from './tax-codes';
import { taxCodeFields, taxCodesToSend } from './tax-numbers';

const [DHL, UPS, FEDEX, POST] = [1, 2, 3, 6];
const [GERMANY, SPAIN, IRELAND, ITALY, ROMANIA, CANARIES] = [24, 31, 44, 50, 87, 261];
const company = { companyName: 'Opal & Sons' };
const freeDuty = { status: { freeDuty: true } };
const none: TaxCodes = { mainTaxCode: '', anotherTaxCode: '' };

/** Returns the labels of the fields, with a * for required and a ? for optional ones. */
const fieldLabels = (...given: Parameters<typeof sampleParcel>) =>
  taxCodeFields(sampleParcel(...given), none)
    .map(({ label, required }) => label + (required ? '*' : '?'))
    .join(' ');

it.each<[string, string, ...Parameters<typeof sampleParcel>]>([
  ['Germany by post', '', GERMANY, sampleMethod(POST), 900],
  ['Germany by express, 150 euros', '', GERMANY, sampleMethod(DHL), 150],
  ['Germany by express, above 150 euros', 'EORI No.*', GERMANY, sampleMethod(DHL), 151],
  ['Spain with FedEx', 'EORI No.*', SPAIN, sampleMethod(FEDEX), 151],
  ['Spain with DHL', '', SPAIN, sampleMethod(DHL), 151],
  ['Ireland with UPS', 'EORI No.*', IRELAND, sampleMethod(UPS), 151],
  ['Italy with UPS', 'EORI No.?', ITALY, sampleMethod(UPS), 151],
  ['Romania', 'EORI No.*', ROMANIA, sampleMethod(POST), 151],
  ['Romania, 150 euros', '', ROMANIA, sampleMethod(POST), 150],
  ['Romania, duty paid', '', ROMANIA, sampleMethod(POST, freeDuty), 151],
  ['a company with goods of low value', 'EORI No.* VAT Code*', GERMANY, sampleMethod(DHL), 20, {}, company],
  ['a company on the Canary Islands', 'EORI No.* VAT Code*', CANARIES, sampleMethod(DHL), 20, {}, company],
  ['a company by post', '', GERMANY, sampleMethod(POST), 20, {}, company],
  [
    'a carrier that requires the number',
    'EORI No.*',
    GERMANY,
    sampleMethod(POST),
    20,
    { taxSetting: { delivery: '5,6' } },
  ],
  ['two rules for the same number', 'VAT Code*', GERMANY, sampleMethod(DHL), 20, { invoice: { type: 'VAT' } }, company],
  ['Argentina', 'VAT Code*', 4, sampleMethod(POST), 20, { invoice: { type: 'VAT', anotherTaxType: 'FISCAL' } }],
  ['Brazil with a fiscal code', 'Fiscal Code* VAT Code*', 13, sampleMethod(POST), 20, { invoice: { type: 'FISCAL' } }],
  ['Mexico by post', 'RFC No.*', 71, sampleMethod(POST), 2499, { invoice: {} }],
  ['Mexico by post, large', '', 71, sampleMethod(POST), 2500, { invoice: {} }],
  ['Mexico by express, large', 'RFC No.*', 71, sampleMethod(DHL), 2500, { invoice: {} }],
  ['Korea', 'CCIC No.*', 56, sampleMethod(DHL), 20, { invoice: {} }],
  ['Bermuda', 'CAPS ID*', 164, sampleMethod(POST), 20, { invoice: {} }],
  ['Saudi Arabia', 'Short Address Code*', 89, sampleMethod(POST), 20, { invoice: {} }],
  ['South Africa with UPS', 'ID Card No.*', 107, sampleMethod(UPS), 20, { invoice: {} }],
  ['South Africa, duty paid', '', 107, sampleMethod(UPS, freeDuty), 20, { invoice: {} }],
  ['Indonesia with UPS', 'VAT Code*', 43, sampleMethod(UPS), 20, { invoice: { type: 'NPWP', anotherTaxType: 'VAT' } }],
  ['Indonesia, duty paid', '', 43, sampleMethod(UPS, freeDuty), 20, { invoice: {} }],
  ['Taiwan with TOLL', 'VAT Code*', 109, sampleMethod(101), 20, { invoice: {} }],
  ['Taiwan by post', '', 109, sampleMethod(POST), 20, { invoice: {} }],
  ["the customer's own forwarder", '', GERMANY, sampleMethod(17), 900, {}, company],
])('asks for tax numbers, %s: "%s"', (_, expected, ...given) => expect(fieldLabels(...given)).toBe(expected));

it('compares the threshold for Norway in kroner', () => {
  const totalPrice = (lowerThanAmount: number) => ({
    totalPrice: {
      count: 1,
      product: 1,
      needPayProductAmount: 1,
      invoiceSetting: { feePercent: 0.25, rate: 10, lowerThanAmount },
    },
  });
  expect(fieldLabels(75, sampleMethod(DHL), 100, { invoice: {}, ...totalPrice(1001) })).toBe('VAT Code*');
  expect(fieldLabels(75, sampleMethod(DHL), 100, { invoice: {}, ...totalPrice(1000) })).toBe('');
});

it.each<[string, number, number, Partial<TaxCodes>, string | undefined]>([
  ['no EORI number', GERMANY, 151, {}, 'Please enter your EORI NO.'],
  ['an EORI number with a blank and a hyphen', GERMANY, 151, { mainTaxCode: 'ＤＥ 12-34567' }, undefined],
  ['an EORI number in the wrong format', GERMANY, 151, { mainTaxCode: 'DE123' }, 'in the correct format'],
  ['an optional EORI number in the wrong format', ITALY, 151, { mainTaxCode: 'IT1' }, 'in the correct format'],
  ['no optional EORI number', ITALY, 151, {}, undefined],
  ['an RFC number with 9 characters', 71, 20, { mainTaxCode: 'ABCD12345' }, 'The RFC No. you entered is not valid.'],
  ['an RFC number with 10 characters', 71, 20, { mainTaxCode: 'ABCD123456' }, undefined],
  ['a short address code with a hyphen', 89, 20, { mainTaxCode: 'ABCD-123' }, 'Four letters'],
  ['a short address code', 89, 20, { mainTaxCode: 'ABCD1234' }, undefined],
])('validates %s', (_, country, dollars, codes, errorText) => {
  // Germany and Italy have EORI numbers
  const invoice = { type: country < 71 ? 'EORI' : 'None' };
  const [code] = taxCodeFields(sampleParcel(country, sampleMethod(UPS), dollars, { invoice }), { ...none, ...codes });
  expect(code.errorText).toEqual(errorText && expect.stringContaining(errorText));
});

it('sends the numbers in the visible fields, and otherwise those of the address', () => {
  const address = { cPFCode: 'DE 1234567', anotherCPFCode: 'DE-99' };
  const sent = (dollars: number, typed: TaxCodes) =>
    taxCodesToSend(sampleParcel(GERMANY, sampleMethod(DHL), dollars, {}, address), typed);
  expect(sent(20, none)).toEqual({ mainTaxCode: 'DE1234567', anotherTaxCode: 'DE99' });
  // the visible field was cleared
  expect(sent(151, none)).toEqual({ mainTaxCode: '', anotherTaxCode: 'DE99' });
  expect(withTaxCodes({ countryId: 89, cPFCode: 'x' }, { mainTaxCode: 'ABCD1234', anotherTaxCode: '' })).toEqual({
    countryId: 89,
    cPFCode: 'x',
    shortCode: 'ABCD1234',
    anotherCPFCode: '',
  });
});
