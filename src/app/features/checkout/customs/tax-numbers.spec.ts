import { sampleMethod, sampleParcel } from '../need-info.fixture';
import { TaxCodes, withTaxCodes } from './tax-codes';
import { taxCodeFields, taxCodesToSend } from './tax-numbers';

const [DHL, UPS, FEDEX, POST] = [1, 2, 3, 6];
const [GERMANY, SPAIN, IRELAND, ITALY, ROMANIA, CANARIES] = [24, 31, 44, 50, 87, 261];
const company = { companyName: 'Opal & Sons' };
const freeDuty = { status: { freeDuty: true } };
const none: TaxCodes = { mainTaxCode: '', anotherTaxCode: '' };

/** "EORI No.*" is required, "EORI No.?" is not. */
const asked = (...given: Parameters<typeof sampleParcel>) =>
  taxCodeFields(sampleParcel(...given), none)
    .map(({ label, required }) => label + (required ? '*' : '?'))
    .join(' ');

it.each<[string, string, ...Parameters<typeof sampleParcel>]>([
  ['nothing by post', '', GERMANY, sampleMethod(POST), 900],
  ['150 euros by express', '', GERMANY, sampleMethod(DHL), 150],
  ['more than that', 'EORI No.*', GERMANY, sampleMethod(DHL), 151],
  ['Spain with FedEx', 'EORI No.*', SPAIN, sampleMethod(FEDEX), 151],
  ['Spain with DHL', '', SPAIN, sampleMethod(DHL), 151],
  ['Ireland with UPS', 'EORI No.*', IRELAND, sampleMethod(UPS), 151],
  ['Italy with UPS', 'EORI No.?', ITALY, sampleMethod(UPS), 151],
  ['Romania', 'EORI No.*', ROMANIA, sampleMethod(POST), 151],
  ['Romania, 150 euros', '', ROMANIA, sampleMethod(POST), 150],
  ['Romania, duty paid', '', ROMANIA, sampleMethod(POST, freeDuty), 151],
  ['a company, whatever the goods are worth', 'EORI No.* VAT Code*', GERMANY, sampleMethod(DHL), 20, {}, company],
  ['a company on the Canary Islands', 'EORI No.* VAT Code*', CANARIES, sampleMethod(DHL), 20, {}, company],
  ['a company by post', '', GERMANY, sampleMethod(POST), 20, {}, company],
  ['a carrier that insists', 'EORI No.*', GERMANY, sampleMethod(POST), 20, { taxSetting: { delivery: '5,6' } }],
  ['one number is asked once', 'VAT Code*', GERMANY, sampleMethod(DHL), 20, { invoice: { type: 'VAT' } }, company],
  ['Argentina', 'VAT Code*', 4, sampleMethod(POST), 20, { invoice: {} }],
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
  ['the own forwarder', '', GERMANY, sampleMethod(17), 900, {}, company],
])('%s: "%s"', (_, expected, ...given) => expect(asked(...given)).toBe(expected));

it('the Norwegian threshold is in kroner', () => {
  const totalPrice = (lowerThanAmount: number) => ({
    totalPrice: {
      count: 1,
      product: 1,
      needPayProductAmount: 1,
      invoiceSetting: { feePercent: 0.25, rate: 10, lowerThanAmount },
    },
  });
  expect(asked(75, sampleMethod(DHL), 100, { invoice: {}, ...totalPrice(1001) })).toBe('VAT Code*');
  expect(asked(75, sampleMethod(DHL), 100, { invoice: {}, ...totalPrice(1000) })).toBe('');
});

it.each<[string, number, number, Partial<TaxCodes>, string | undefined]>([
  ['no EORI number', GERMANY, 151, {}, 'Please enter your EORI NO.'],
  ['one with a blank and a hyphen', GERMANY, 151, { mainTaxCode: 'ＤＥ 12-34567' }, undefined],
  ['one of another form', GERMANY, 151, { mainTaxCode: 'DE123' }, 'in the correct format'],
  ['an optional one of another form', ITALY, 151, { mainTaxCode: 'IT1' }, 'in the correct format'],
  ['no optional one', ITALY, 151, {}, undefined],
  ['an RFC of 9', 71, 20, { mainTaxCode: 'ABCD12345' }, 'The RFC No. you entered is not valid.'],
  ['an RFC of 10', 71, 20, { mainTaxCode: 'ABCD123456' }, undefined],
  ['a short address with a hyphen', 89, 20, { mainTaxCode: 'ABCD-123' }, 'Four letters'],
  ['a short address', 89, 20, { mainTaxCode: 'ABCD1234' }, undefined],
])('%s', (_, country, dollars, codes, mistake) => {
  const invoice = { type: country < 71 ? 'EORI' : 'None' };
  const [code] = taxCodeFields(sampleParcel(country, sampleMethod(UPS), dollars, { invoice }), { ...none, ...codes });
  expect(code.mistake).toEqual(mistake && expect.stringContaining(mistake));
});

it('the order takes what stands in the fields, and of the others what the address has', () => {
  const address = { cPFCode: 'DE 1234567', anotherCPFCode: 'DE-99' };
  const sent = (dollars: number, typed: TaxCodes) =>
    taxCodesToSend(sampleParcel(GERMANY, sampleMethod(DHL), dollars, {}, address), typed);
  expect(sent(20, none)).toEqual({ mainTaxCode: 'DE1234567', anotherTaxCode: 'DE99' });
  // cleared, and it stays so
  expect(sent(151, none)).toEqual({ mainTaxCode: '', anotherTaxCode: 'DE99' });
  expect(withTaxCodes({ countryId: 89, cPFCode: 'x' }, { mainTaxCode: 'ABCD1234', anotherTaxCode: '' })).toEqual({
    countryId: 89,
    cPFCode: 'x',
    shortCode: 'ABCD1234',
    anotherCPFCode: '',
  });
});
