import {
  CANADA,
  CZECHIA,
  GEORGIA,
  GREECE,
  MALTA,
  NETHERLANDS,
  SAUDI_ARABIA,
  SWEDEN,
} from '../../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../../core/i18n/translate';
import { AddressFieldRule, CustomerAddress, ShippingAddressSetting } from '../../../../core/records/address';
import { allowsBlank, isNumericPattern, matches } from './field-pattern';
import { Identifier, identifiersOf, lettersAndDigitsOf } from './identifiers';

/** The server's rules for addresses in a country. */
export interface CountryRules {
  rules: Partial<ShippingAddressSetting>;
  /** States or provinces to choose from. Without a list, the customer types the name. */
  provinces?: string[] | null;
  /** Ids of the EU's countries, and of others with similar customs rules, such as Norway. */
  euCountryIds: number[];
}

export interface FormStatus {
  lang: string;
  isInAddressBook?: boolean;
  /** Whether the customer is asked to double-check the place. */
  isPlaceDoubtful?: boolean;
  /** Fields that were empty when the country's rules arrived, or were checked since then. */
  checked?: ReadonlySet<string>;
}

/** Keys of the texts that the form shows and changes. */
export type AddressText = Exclude<
  keyof CustomerAddress,
  'id' | 'countryId' | 'areaCode' | 'addressType' | 'needEdit' | 'noDeliveryCountry'
>;

export interface AddressField {
  key: AddressText;
  /** Name in the form, and id of the element. */
  name: string;
  /** Keyboard for the text, or a choice from a list. */
  kind: 'text' | 'tel' | 'code' | 'digits' | 'choice';
  label: string;
  required: boolean;
  placeholder?: string;
  autocomplete?: string;
  autocapitalize?: string;
  maxlength: number;
  /** Typed and allowed number of characters, such as "(5/35)". */
  count?: string;
  hint?: string;
  /** Shown below the field, also together with an error. */
  warnings: string[];
  errorText?: string;
}

type RuleName = keyof ShippingAddressSetting;
type FieldSettings = [
  name: string,
  rule: RuleName,
  label: string,
  required: boolean,
  maxLength: number,
  autocomplete: string,
];

/** If `maxLength` is 0, `lengthLimitOf()` returns the limit, and the field shows a counter. `fax` is a second phone. */
const FIELDS = {
  firstName: ['firstNameInput', 'FirstName', 'First Name:', true, 35, 'given-name'],
  lastName: ['lastNameInput', 'LastName', 'Last Name:', true, 35, 'family-name'],
  phone: ['phoneInput', 'PhoneNumber', 'Phone:', true, 0, 'tel-national'],
  street1: ['street1Input', 'AddressLine1', 'Address line', true, 0, 'address-line1'],
  street2: ['street2Input', 'AddressLine2', 'Address line', false, 0, 'address-line2'],
  shortCode: ['shortCodeInput', 'ShortAddressCode', 'Short Address Code', false, 0, 'off'],
  countryName: ['countryDiv', 'CountryRegion', 'Country/Region:', true, 100, 'country-name'],
  state: ['stateInput', 'StateProvince', 'State/Province:', true, 100, 'address-level1'],
  city: ['cityInput', 'CityTown', 'City/Town:', true, 30, 'address-level2'],
  zip: ['zipCodeInput', 'ZIPCode', 'Zip Code:', true, 10, 'postal-code'],
  fax: ['mobileInput', 'Mobile', 'Mobile:', false, 30, 'off'],
  companyName: ['companyNameInput', 'CompanyName', 'Company Name:', false, 48, 'organization'],
} satisfies Partial<Record<AddressText, FieldSettings>>;

type FieldKey = keyof typeof FIELDS;

/** Fields whose error message stays as a hint when the text is right, since it describes the format. */
const FORMAT_HINT_FIELDS: FieldKey[] = ['street2', 'zip', 'fax', 'companyName'];

const GEORGIA_NOTE =
  'PS: Georgia is the country near Russia, not the state Georgia in USA, please make sure you have fill in the correct country.';
export const DOUBLE_CHECK_TEXT =
  "Please double-check the information you've entered to avoid any delivery issues caused by incorrect addresses!";
export const NAME_TOO_LONG = 'The total number of characters for First name and last Name cannot exceed 35 characters.';

/** Returns the fields of the form, by section and by row. The second section is for customs, and may be missing. */
export function addressFields(
  address: CustomerAddress,
  countryRules: CountryRules,
  form: FormStatus,
): AddressField[][][] {
  const rows = fieldRows(form, address.countryId).map((row) =>
    row.map((key) => addressField(key, address, countryRules, form)),
  );
  const customs = identifiersOf(address.countryId ?? 0, countryRules.euCountryIds).map((identifier) => [
    customsField(identifier, address),
  ]);
  return customs.length ? [rows, customs] : [rows];
}

/** Returns the rows of fields, in the order for the language. `isInAddressBook` only moves Saudi Arabia's short code. */
function fieldRows({ lang, isInAddressBook }: FormStatus, countryId?: number): FieldKey[][] {
  const place: FieldKey[][] = [
    ['countryName', 'state'],
    ['city', 'zip'],
  ];
  const street: FieldKey[][] = [['street1'], ['street2']];
  const phone: FieldKey[][] = [['phone']];
  if (countryId === SAUDI_ARABIA) (isInAddressBook ? phone : street).push(['shortCode']);
  const rows: FieldKey[][] =
    lang === 'jp'
      ? [['lastName', 'firstName'], ...phone, ...place, ...street]
      : [['firstName', 'lastName'], ...phone, ...street, ...place];
  return [...rows, ['fax'], ['companyName']];
}

/** Returns all that the form shows of a field, such as its label, hint and error. */
function addressField(
  key: FieldKey,
  address: CustomerAddress,
  countryRules: CountryRules,
  form: FormStatus,
): AddressField {
  const [name, ruleName, , required, maxLength, autocomplete]: FieldSettings = FIELDS[key];
  const { rules, provinces } = countryRules;
  const rule = rules[ruleName];
  const text = address[key] ?? '';
  const limit = maxLength ? undefined : lengthLimitOf(key, rules);
  return {
    key,
    name: key === 'state' && provinces ? 'stateDiv' : name,
    kind: kindOf(key, countryRules),
    label: labelOf(key, address, form),
    required,
    placeholder: rule?.placeholderMsg,
    autocomplete,
    autocapitalize: key === 'zip' ? 'characters' : 'words',
    // only the digits of a phone number count, so there must be room for as many blanks
    maxlength: limit ? limit * (key === 'phone' ? 2 : 1) : maxLength || 100,
    count: limit ? `(${key === 'phone' ? withoutBlanks(text).length : text.length}/${limit})` : undefined,
    hint: rule && hintOf(key, text, rule, !!form.checked?.has(key)),
    warnings: warningsOf(key, address, form),
    errorText: validateField(key, address, countryRules, form),
  };
}

/** Returns the maximum length of a field with a counter, or undefined if the server sets no limit. */
function lengthLimitOf(key: FieldKey, rules: CountryRules['rules']): number | undefined {
  if (key === 'shortCode') return 8;
  // the second line of a street is as long as the first
  return (key === 'phone' ? rules.PhoneNumber : rules.AddressLine1)?.inputLength;
}

/** Returns the keyboard for the field, or `choice` if it has a list. */
function kindOf(key: FieldKey, { rules, provinces }: CountryRules): AddressField['kind'] {
  if (key === 'countryName' || (key === 'state' && provinces)) return 'choice';
  if (key === 'phone' || key === 'fax') return 'tel';
  // the keyboard for digits can't type a blank, the one for phone numbers can
  if (key === 'zip' && isNumericPattern(rules.ZIPCode)) return allowsBlank(rules.ZIPCode) ? 'tel' : 'digits';
  return key === 'shortCode' ? 'code' : 'text';
}

/** Returns the translated label. Adds the calling code to the phone number, and in the address book also to `fax`. */
function labelOf(key: FieldKey, { areaCode }: CustomerAddress, { lang, isInAddressBook }: FormStatus): string {
  const label = FIELDS[key][2].zvtranslate();
  const code = areaCode ? ` +${areaCode}` : '';
  if (key === 'phone') return (isInAddressBook ? 'Phone Number:'.zvtranslate() : label) + code;
  if (key === 'fax') return isInAddressBook ? label + code : label;
  if (key === 'street1') return translateLabel(`${label} 1`);
  if (key === 'street2')
    return isInAddressBook && lang === 'de' ? 'Extra Info Anschrift:' : translateLabel(`${label} 2`);
  return key === 'shortCode' ? translateLabel(label) : label;
}

/** Returns the hint below the field. For a text that is unchecked or in `FORMAT_HINT_FIELDS`, this is the error message. */
function hintOf(key: FieldKey, text: string, rule: AddressFieldRule, isChecked: boolean): string | undefined {
  if (key === 'countryName') return undefined;
  if (key === 'shortCode') return isChecked && !text ? rule.inputEmptyMsg : rule.inputNormalMsg;
  return text && (!isChecked || FORMAT_HINT_FIELDS.includes(key)) ? rule.inputErrorMsg : rule.inputNormalMsg;
}

/** Returns the warnings below a field, as dictionary keys. */
function warningsOf(key: FieldKey, { countryId }: CustomerAddress, { isPlaceDoubtful }: FormStatus): string[] {
  const isPlace = ['countryName', 'state', 'city', 'zip'].includes(key);
  return [
    ...(key === 'countryName' && countryId === GEORGIA ? [GEORGIA_NOTE] : []),
    ...(isPlace && isPlaceDoubtful ? [DOUBLE_CHECK_TEXT] : []),
  ];
}

/** Returns the error message for the field, or undefined if its text is valid. */
function validateField(
  key: FieldKey,
  address: CustomerAddress,
  { rules }: CountryRules,
  form: FormStatus,
): string | undefined {
  const [, ruleName, , required]: FieldSettings = FIELDS[key];
  const rule = rules[ruleName];
  if (key === 'countryName' ? !address.countryId : !address[key]) {
    // the server's messages belong to the position of the field, and in Japanese the last name comes first
    const ruleByPosition =
      form.lang === 'jp' && { firstName: rules.LastName, lastName: rules.FirstName }[key as string];
    return required ? (ruleByPosition || rule)?.inputEmptyMsg || 'Required' : undefined;
  }
  if (key === 'countryName') return undefined;
  const tested = textToTest(key, address, rules);
  const isTooLong = key === 'phone' && tested.length > (rule?.inputLength || Infinity);
  if (rule && (isTooLong || !matches(rule, tested))) return rule.inputErrorMsg || 'Required';
  const { firstName = '', lastName = '' } = address;
  const isName = key === 'firstName' || key === 'lastName';
  return form.isInAddressBook && isName && firstName.length + lastName.length > 35 ? NAME_TOO_LONG : undefined;
}

/** Returns the text to compare with the server's pattern, without blanks that are not sent. */
function textToTest(key: FieldKey, address: CustomerAddress, rules: CountryRules['rules']): string {
  if (key === 'phone') return withoutBlanks(address.phone ?? '');
  return (key === 'zip' ? zipToSend(address, rules) : address[key]) ?? '';
}

/** Returns the field for a number or name that customs ask for, with its current error. */
function customsField(
  { key, label, hints, required, maxLength, isName, validate }: Identifier,
  address: CustomerAddress,
) {
  const field: AddressField = {
    key,
    name: key,
    kind: isName ? 'text' : 'code',
    label: translateLabel(label),
    required: !!required,
    placeholder: required ? 'Required' : 'Optional',
    maxlength: maxLength ?? 30,
    hint: hints?.map((hint) => hint.zvtranslate()).join('<br/>'),
    warnings: [],
    errorText: validate?.(address),
  };
  return field;
}

const withoutBlanks = (text: string) => text.replace(/\s/g, '');

const ZIP_WITH_BLANK = [CANADA, CZECHIA, GREECE, NETHERLANDS, SWEDEN, MALTA];

/** Returns the postal code without blanks, unless the country or its rule (`countryId` -1) allows them. */
function zipToSend({ countryId, zip }: CustomerAddress, { ZIPCode }: CountryRules['rules']): string | undefined {
  const keepsBlanks = ZIPCode?.countryId === -1 || ZIP_WITH_BLANK.includes(countryId ?? 0);
  return keepsBlanks ? zip?.trim() : zip?.replaceAll(' ', '');
}

/**
 * Returns a copy of the address to send, without needless blanks and signs in the phone number, the postal code and some of
 * the numbers for customs. Other texts stay as typed.
 */
export function addressToSend(address: CustomerAddress, { rules, euCountryIds }: CountryRules): CustomerAddress {
  const sent = {
    ...address,
    phone: address.phone?.replace('+', '').replaceAll(' ', ''),
    zip: zipToSend(address, rules),
  };
  for (const { key, isPlain } of identifiersOf(address.countryId ?? 0, euCountryIds)) {
    if (isPlain) sent[key] = lettersAndDigitsOf(address[key] ?? '');
  }
  return sent;
}
