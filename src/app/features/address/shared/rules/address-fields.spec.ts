import { AddressFieldRule, CustomerAddress, ShippingAddressSetting } from '../../../../core/records/address';
import { addressFields, addressToSend, FormContext, NAME_TOO_LONG } from './address-fields';
import { EoriValidator } from './eori-validator';

const digits = { regex: '^\\d+$' };
const rule = (name: string, more: AddressFieldRule = {}): AddressFieldRule => ({
  inputEmptyMsg: `${name}?`,
  inputErrorMsg: `${name}!`,
  inputNormalMsg: `${name}.`,
  ...more,
});
const rules: ShippingAddressSetting = {
  FirstName: rule('first', { regex: '^[A-Za-z ]+$' }),
  LastName: rule('last'),
  PhoneNumber: rule('phone', { ...digits, inputLength: 15 }),
  AddressLine1: rule('street', { inputLength: 35 }),
  AddressLine2: rule('street 2', { regex: '^\\w+$', inputLength: 20 }),
  CountryRegion: rule('country'),
  StateProvince: rule('state'),
  CityTown: rule('city'),
  ZIPCode: rule('zip', digits),
  Mobile: rule('mobile', digits),
  CompanyName: rule('company'),
  ShortAddressCode: rule('short', { regex: '^[A-Z]{4}\\d{4}$' }),
};
const [US, CANADA, AUSTRALIA, GERMANY, JAPAN, NORWAY, SAUDI_ARABIA, BERMUDA, CANARIES] = [
  103, 16, 6, 24, 53, 75, 89, 164, 261,
];
const euCountryIds = [GERMANY, AUSTRALIA, 35, NORWAY, CANARIES];
const good: CustomerAddress = {
  countryId: US,
  firstName: 'Mara',
  lastName: 'Lind',
  phone: '5035550142',
  street1: '2817 SE Alder Street',
  city: 'Portland',
  state: 'Oregon',
  zip: '97214',
};

function fields(
  address: CustomerAddress,
  situation: Partial<FormContext> = {},
  own: Partial<ShippingAddressSetting> = {},
) {
  const region = { rules: { ...rules, ...own }, euCountryIds };
  return addressFields({ ...good, ...address }, region, { lang: 'en', ...situation });
}

const NO_ABN = 'Please enter your australian business numbers.';

it.each<
  [string, CustomerAddress, mistakes: Record<string, string>, Partial<FormContext>?, Partial<ShippingAddressSetting>?]
>([
  ['a good address', {}, {}],
  ['what is required', { firstName: '', city: undefined, companyName: '' }, { firstName: 'first?', city: 'city?' }],
  ['names in Japanese', { firstName: '' }, { firstName: 'last?' }, { lang: 'jp' }],
  ['blanks only are a text', { firstName: ' ', street2: ' ' }, { street2: 'street 2!' }],
  ['full-width characters', { firstName: 'Ｍａｒａ　Ａ', phone: '５０３ 555 01 42' }, {}],
  ['a phone number of 15 digits and its blanks', { phone: '0049 30 5550 119 21' }, {}],
  ['one of 16', { phone: '0049 30 5550 119 212' }, { phone: 'phone!' }],
  ['blanks in a postal code', { zip: '972 14' }, {}],
  ['a country where they belong there', { countryId: CANADA, zip: '972 14' }, { zip: 'zip!' }],
  [
    'a rule that wants them',
    { zip: '972 14' },
    { zip: 'zip!' },
    {},
    { ZIPCode: rule('zip', { ...digits, countryId: -1 }) },
  ],
  ['doubled backslashes', { city: '7/2' }, {}, {}, { CityTown: rule('city', { regex: '^\\\\d/\\\\d$' }) }],
  ['a broken pattern', {}, {}, {}, { CityTown: rule('city', { regex: '(' }) }],
  ['no rule yet', { firstName: '4' }, {}, {}, { FirstName: undefined }],
  ['a short code that nobody sees', { shortCode: 'x' }, {}],
  ['a short code', { countryId: SAUDI_ARABIA, shortCode: 'x' }, { shortCode: 'short!' }],
  ['names of 36 letters', { firstName: 'a'.repeat(20), lastName: 'b'.repeat(16) }, {}],
  [
    'the same in the address book',
    { firstName: 'a'.repeat(20), lastName: 'b'.repeat(16) },
    { firstName: NAME_TOO_LONG, lastName: NAME_TOO_LONG },
    { isBook: true },
  ],
  ['an EORI number', { countryId: GERMANY, cPFCode: 'de-12 34５６７' }, {}],
  ['another one', { countryId: GERMANY, cPFCode: 'DE123' }, { cPFCode: EoriValidator.messageFor(GERMANY) }],
  ['a country without a form for it', { countryId: CANARIES, cPFCode: 'x' }, {}],
  ['an EORI number that nobody sees', { countryId: NORWAY, cPFCode: '1'.repeat(16) }, {}],
  ['no CAPS ID', { countryId: BERMUDA }, { cPFCode: expect.stringContaining('CAPS ID') }],
  ['an ABN', { countryId: AUSTRALIA, cPFCode: '51 824 753 556', anotherCPFCode: 'Opal & Sons' }, {}],
  [
    'an ABN alone',
    { countryId: AUSTRALIA, cPFCode: '51824753556' },
    { anotherCPFCode: expect.stringContaining('entity') },
  ],
  ['an entity alone', { countryId: AUSTRALIA, anotherCPFCode: 'Opal' }, { cPFCode: expect.stringContaining(NO_ABN) }],
  [
    'a mistyped ABN',
    { countryId: AUSTRALIA, cPFCode: '51824753565', anotherCPFCode: 'Opal' },
    { cPFCode: expect.stringContaining('Invalid ABN.') },
  ],
])('mistakes: %s', (_, address, mistakes, situation, own) => {
  const wrong = fields(address, situation, own)
    .flat(2)
    .filter(({ mistake }) => mistake);
  expect(Object.fromEntries(wrong.map(({ key, mistake }) => [key, mistake]))).toEqual(mistakes);
});

it.each([
  [US, {}, 'firstName lastName, phone, street1, street2, countryName state, city zip, fax, companyName'],
  [JAPAN, { lang: 'jp' }, 'lastName firstName, phone, countryName state, city zip, street1, street2, fax, companyName'],
  [SAUDI_ARABIA, {}, expect.stringContaining('street2, shortCode, countryName')],
  [SAUDI_ARABIA, { isBook: true }, expect.stringContaining('phone, shortCode, street1')],
  [GERMANY, {}, expect.stringMatching(/companyName; cPFCode, anotherCPFCode$/)],
  [NORWAY, {}, expect.stringMatching(/companyName; anotherCPFCode$/)],
])('country %i in %o asks for %s', (countryId, situation, expected) => {
  const parts = fields({ countryId }, situation);
  const text = parts.map((lines) => lines.map((line) => line.map(({ key }) => key).join(' ')).join(', ')).join('; ');
  expect(text).toEqual(expected);
});

it('what is pasted fits with its blanks, and where a postal code has one it can be typed', () => {
  const field = (key: string, regex: string) =>
    fields({}, {}, { ZIPCode: rule('zip', { regex }) })
      .flat(2)
      .find((each) => each.key === key)!;
  expect(field('phone', '').maxlength).toBeGreaterThan('0049 30 5550 119 21'.length);
  expect([field('zip', '^\\d{5}$').kind, field('zip', '^\\d{3} ?\\d{2}$').kind]).toEqual(['digits', 'tel']);
});

it('hints say what the country wants, and after a check only where that may surprise', () => {
  const hints = (situation: Partial<FormContext>) =>
    Object.fromEntries(
      fields({}, situation)
        .flat(2)
        .map(({ key, hint }) => [key, hint]),
    );
  expect(hints({})).toMatchObject({ city: 'city!', zip: 'zip!', companyName: 'company.' });
  expect(hints({ checked: new Set(['city', 'zip']) })).toMatchObject({ city: 'city.', zip: 'zip!' });
});

it('the shop gets numbers without what only people need', () => {
  const typed = { phone: '+503 555 01', zip: '972 14', cPFCode: 'DE 12-34567', anotherCPFCode: 'ＤＥ１' };
  const sent = (countryId: number) => addressToSend({ countryId, ...typed }, { rules, euCountryIds });
  expect(sent(GERMANY)).toMatchObject({ phone: '50355501', zip: '97214', cPFCode: 'DE1234567', anotherCPFCode: 'DE1' });
  expect(sent(AUSTRALIA)).toMatchObject({ anotherCPFCode: typed.anotherCPFCode });
  // Canada, Czechia, Greece, the Netherlands, Sweden and Malta write it with its blank
  for (const country of [CANADA, 23, 37, 74, 90, 152]) expect(sent(country).zip).toBe('972 14');
});

it('every example of an EORI number is one', () => {
  for (let country = 1; country < 300; country++) {
    const examples =
      EoriValidator.messageFor(country)
        .match(/e\.g\., (.*)\.$/)?.[1]
        .split(' or ') ?? [];
    for (const eori of examples) {
      expect([eori, EoriValidator.validEori(country, eori.toLowerCase())]).toEqual([eori, true]);
      expect([eori, EoriValidator.validEori(country, `${eori.slice(0, 2)}-${eori}`)]).toEqual([eori, false]);
    }
  }
});
