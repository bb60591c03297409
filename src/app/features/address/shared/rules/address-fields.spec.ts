import { AddressFieldRule, CustomerAddress, ShippingAddressSetting } from '../../../../core/records/address';
import { addressFields, addressToSend, FormStatus, NAME_TOO_LONG } from './address-fields';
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
const correctAddress: CustomerAddress = {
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
  context: Partial<FormStatus> = {},
  countryRule: Partial<ShippingAddressSetting> = {},
) {
  const countryRules = { rules: { ...rules, ...countryRule }, euCountryIds };
  return addressFields({ ...correctAddress, ...address }, countryRules, { lang: 'en', ...context });
}

const NO_ABN = 'Please enter your australian business numbers.';

it.each<
  [string, CustomerAddress, errors: Record<string, string>, Partial<FormStatus>?, Partial<ShippingAddressSetting>?]
>([
  ['a correct address', {}, {}],
  ['missing texts', { firstName: '', city: undefined, companyName: '' }, { firstName: 'first?', city: 'city?' }],
  ['a missing name in Japanese', { firstName: '' }, { firstName: 'last?' }, { lang: 'jp' }],
  ['a text of blanks only', { firstName: ' ', street2: ' ' }, { street2: 'street 2!' }],
  ['full-width characters', { firstName: 'Ｍａｒａ　Ａ', phone: '５０３ 555 01 42' }, {}],
  ['a phone number with 15 digits and blanks', { phone: '0049 30 5550 119 21' }, {}],
  ['a phone number with 16 digits', { phone: '0049 30 5550 119 212' }, { phone: 'phone!' }],
  ['blanks in a postal code', { zip: '972 14' }, {}],
  ['blanks in a postal code of Canada', { countryId: CANADA, zip: '972 14' }, { zip: 'zip!' }],
  ['a blank after a postal code of Canada', { countryId: CANADA, zip: '97214 ' }, {}],
  [
    'blanks in a postal code whose rule keeps them',
    { zip: '972 14' },
    { zip: 'zip!' },
    {},
    { ZIPCode: rule('zip', { ...digits, countryId: -1 }) },
  ],
  [
    'a pattern with doubled backslashes',
    { city: '7/2' },
    {},
    {},
    { CityTown: rule('city', { regex: '^\\\\d/\\\\d$' }) },
  ],
  ['an invalid pattern', {}, {}, {}, { CityTown: rule('city', { regex: '(' }) }],
  ['a missing rule', { firstName: '4' }, {}, {}, { FirstName: undefined }],
  ['a wrong short address code in a hidden field', { shortCode: 'x' }, {}],
  ['a wrong short address code', { countryId: SAUDI_ARABIA, shortCode: 'x' }, { shortCode: 'short!' }],
  ['names with 36 letters', { firstName: 'a'.repeat(20), lastName: 'b'.repeat(16) }, {}],
  [
    'names with 36 letters in the address book',
    { firstName: 'a'.repeat(20), lastName: 'b'.repeat(16) },
    { firstName: NAME_TOO_LONG, lastName: NAME_TOO_LONG },
    { isInAddressBook: true },
  ],
  ['an EORI number', { countryId: GERMANY, cPFCode: 'de-12 34５６７' }, {}],
  [
    'an EORI number in the wrong format',
    { countryId: GERMANY, cPFCode: 'DE123' },
    { cPFCode: EoriValidator.messageFor(GERMANY) },
  ],
  ['an EORI number of a country without a known format', { countryId: CANARIES, cPFCode: 'x' }, {}],
  ['an EORI number in a hidden field', { countryId: NORWAY, cPFCode: '1'.repeat(16) }, {}],
  ['no CAPS ID', { countryId: BERMUDA }, { cPFCode: expect.stringContaining('CAPS ID') }],
  [
    'an Australian Business Number with its entity',
    { countryId: AUSTRALIA, cPFCode: '51 824 753 556', anotherCPFCode: 'Opal & Sons' },
    {},
  ],
  [
    'an Australian Business Number without entity',
    { countryId: AUSTRALIA, cPFCode: '51824753556' },
    { anotherCPFCode: expect.stringContaining('entity') },
  ],
  [
    'an entity without its number',
    { countryId: AUSTRALIA, anotherCPFCode: 'Opal' },
    { cPFCode: expect.stringContaining(NO_ABN) },
  ],
  [
    'a mistyped Australian Business Number',
    { countryId: AUSTRALIA, cPFCode: '51824753565', anotherCPFCode: 'Opal' },
    { cPFCode: expect.stringContaining('Invalid ABN.') },
  ],
])('finds the errors in an address: %s', (_, address, errors, context, countryRule) => {
  const wrong = fields(address, context, countryRule)
    .flat(2)
    .filter(({ errorText }) => errorText);
  expect(Object.fromEntries(wrong.map(({ key, errorText }) => [key, errorText]))).toEqual(errors);
});

it.each([
  [US, {}, 'firstName lastName, phone, street1, street2, countryName state, city zip, fax, companyName'],
  [JAPAN, { lang: 'jp' }, 'lastName firstName, phone, countryName state, city zip, street1, street2, fax, companyName'],
  [SAUDI_ARABIA, {}, expect.stringContaining('street2, shortCode, countryName')],
  [SAUDI_ARABIA, { isInAddressBook: true }, expect.stringContaining('phone, shortCode, street1')],
  [GERMANY, {}, expect.stringMatching(/companyName; cPFCode, anotherCPFCode$/)],
  [NORWAY, {}, expect.stringMatching(/companyName; anotherCPFCode$/)],
])('orders the fields for country %i in the context %o: %s', (countryId, context, expected) => {
  const sections = fields({ countryId }, context);
  const text = sections.map((rows) => rows.map((row) => row.map(({ key }) => key).join(' ')).join(', ')).join('; ');
  expect(text).toEqual(expected);
});

it('has room for the blanks in a phone number, and a keyboard with all characters of the postal codes', () => {
  const field = (key: string, regex: string) =>
    fields({}, {}, { ZIPCode: rule('zip', { regex }) })
      .flat(2)
      .find((each) => each.key === key)!;
  expect(field('phone', '').maxlength).toBeGreaterThan('0049 30 5550 119 21'.length);
  const keyboards = ['^\\d{5}$', '^\\d{3} ?\\d{2}$', '^[A-Z]\\d{2}$', ''].map((regex) => field('zip', regex).kind);
  expect(keyboards).toEqual(['digits', 'tel', 'text', 'text']);
});

it('shows the format of unchecked texts as a hint, and of checked ones only for some fields', () => {
  const hints = (context: Partial<FormStatus>) =>
    Object.fromEntries(
      fields({}, context)
        .flat(2)
        .map(({ key, hint }) => [key, hint]),
    );
  expect(hints({})).toMatchObject({ city: 'city!', zip: 'zip!', companyName: 'company.' });
  expect(hints({ checked: new Set(['city', 'zip']) })).toMatchObject({ city: 'city.', zip: 'zip!' });
});

it('sends numbers without the blanks and signs that the server does not expect', () => {
  const typed = { phone: '+503 555 01', zip: '972 14', cPFCode: 'DE 12-34567', anotherCPFCode: 'ＤＥ１' };
  const sent = (countryId: number) => addressToSend({ countryId, ...typed }, { rules, euCountryIds });
  expect(sent(GERMANY)).toMatchObject({ phone: '50355501', zip: '97214', cPFCode: 'DE1234567', anotherCPFCode: 'DE1' });
  expect(sent(AUSTRALIA)).toMatchObject({ anotherCPFCode: typed.anotherCPFCode });
  // postal codes of Canada, Czechia, Greece, the Netherlands, Sweden and Malta keep the blank
  for (const country of [CANADA, 23, 37, 74, 90, 152]) expect(sent(country).zip).toBe('972 14');
});

it('accepts the EORI numbers that the error messages give as examples', () => {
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
