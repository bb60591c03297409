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
import { acceptsOnlyDigits, hasBlank, matches } from './field-pattern';
import { Identifier, identifiersOf, plainCode } from './identifiers';

/** What the shop says about a country: how its addresses look, and what its customs want. */
export interface CountryRules {
  rules: Partial<ShippingAddressSetting>;
  /** States or provinces to choose from. Where there are none, the customer types one. */
  provinces?: string[] | null;
  /** Countries under the customs rules of the European Union. */
  euCountryIds: number[];
}

/** Where an address is edited, and how far. */
export interface FormContext {
  lang: string;
  /** The editor of saved addresses has some words and places of its own. */
  isBook?: boolean;
  /** The postal code was doubted, so the customer shall look at the place once more. */
  isDoubtful?: boolean;
  /** Fields that were checked since the rules of the country came. */
  checked?: ReadonlySet<string>;
}

/** Texts of the record that the form shows and changes. */
export type AddressText = Exclude<
  keyof CustomerAddress,
  'id' | 'countryId' | 'areaCode' | 'addressType' | 'needEdit' | 'noDeliveryCountry'
>;

/** A field as the form shows it, with its texts translated. */
export interface AddressField {
  key: AddressText;
  /** Its name in the form, and the id of its element. */
  name: string;
  kind: 'text' | 'tel' | 'code' | 'digits' | 'choice';
  label: string;
  required: boolean;
  placeholder?: string;
  autocomplete?: string;
  autocapitalize?: string;
  maxlength: number;
  count?: string;
  hint?: string;
  /** They stand under the field whatever else does. */
  warnings: string[];
  /** What is wrong with the text as it is now. */
  mistake?: string;
}

type Rule = keyof ShippingAddressSetting;
type FieldSettings = [name: string, rule: Rule, label: string, required: boolean, most: number, autocomplete: string];

/** The most characters are 0 where the shop sets a limit, against which they are counted. */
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

type Key = keyof typeof FIELDS;

/** The message for a wrong text says how a right one looks: here it stays as the hint when the text is right. */
const FORMAT_HINT_FIELDS: Key[] = ['street2', 'zip', 'fax', 'companyName'];

const GEORGIA_NOTE =
  'PS: Georgia is the country near Russia, not the state Georgia in USA, please make sure you have fill in the correct country.';
export const DOUBLE_CHECK_TEXT =
  "Please double-check the information you've entered to avoid any delivery issues caused by incorrect addresses!";
export const NAME_TOO_LONG = 'The total number of characters for First name and last Name cannot exceed 35 characters.';

/**
 * What an address looks like in its country, and what is wrong with this one: the parts of the form, line by line. The second
 * part, if there is one, is for customs.
 */
export function addressFields(
  address: CustomerAddress,
  countryRules: CountryRules,
  context: FormContext,
): AddressField[][][] {
  const lines = linesOf(context, address.countryId).map((line) =>
    line.map((key) => addressField(key, address, countryRules, context)),
  );
  const customs = identifiersOf(address.countryId ?? 0, countryRules.euCountryIds).map((identifier) => [
    customsField(identifier, address),
  ]);
  return customs.length ? [lines, customs] : [lines];
}

/** In Japan an address goes from the large to the small. */
function linesOf({ lang, isBook }: FormContext, countryId?: number): Key[][] {
  const place: Key[][] = [
    ['countryName', 'state'],
    ['city', 'zip'],
  ];
  const street: Key[][] = [['street1'], ['street2']];
  const phone: Key[][] = [['phone']];
  if (countryId === SAUDI_ARABIA) (isBook ? phone : street).push(['shortCode']);
  const lines: Key[][] =
    lang === 'jp'
      ? [['lastName', 'firstName'], ...phone, ...place, ...street]
      : [['firstName', 'lastName'], ...phone, ...street, ...place];
  return [...lines, ['fax'], ['companyName']];
}

function addressField(
  key: Key,
  address: CustomerAddress,
  countryRules: CountryRules,
  context: FormContext,
): AddressField {
  const [name, ruleName, , required, maxLength, autocomplete]: FieldSettings = FIELDS[key];
  const { rules, provinces } = countryRules;
  const rule = rules[ruleName];
  const text = address[key] ?? '';
  const limit = maxLength ? undefined : limitOf(key, rules);
  return {
    key,
    name: key === 'state' && provinces ? 'stateDiv' : name,
    kind: kindOf(key, countryRules),
    label: labelOf(key, address, context),
    required,
    placeholder: rule?.placeholderMsg,
    autocomplete,
    autocapitalize: key === 'zip' ? 'characters' : 'words',
    // of a phone number only the digits count: what is pasted may have as many blanks
    maxlength: limit ? limit * (key === 'phone' ? 2 : 1) : maxLength || 100,
    count: limit ? `(${key === 'phone' ? withoutBlanks(text).length : text.length}/${limit})` : undefined,
    hint: rule && hintOf(key, text, rule, !!context.checked?.has(key)),
    warnings: warningsOf(key, address, context),
    mistake: validateField(key, address, countryRules, context),
  };
}

function limitOf(key: Key, rules: CountryRules['rules']): number | undefined {
  if (key === 'shortCode') return 8;
  // the second line of a street is as long as the first
  return (key === 'phone' ? rules.PhoneNumber : rules.AddressLine1)?.inputLength;
}

function kindOf(key: Key, { rules, provinces }: CountryRules): AddressField['kind'] {
  if (key === 'countryName' || (key === 'state' && provinces)) return 'choice';
  if (key === 'phone' || key === 'fax') return 'tel';
  // where the digits stand in groups the keyboard for phone numbers has the blank, too
  if (key === 'zip' && acceptsOnlyDigits(rules.ZIPCode)) return hasBlank(rules.ZIPCode) ? 'tel' : 'digits';
  return key === 'shortCode' ? 'code' : 'text';
}

function labelOf(key: Key, { areaCode }: CustomerAddress, { lang, isBook }: FormContext): string {
  const label = FIELDS[key][2].zvtranslate();
  const code = areaCode ? ` +${areaCode}` : '';
  if (key === 'phone') return (isBook ? 'Phone Number:'.zvtranslate() : label) + code;
  if (key === 'fax') return isBook ? label + code : label;
  if (key === 'street1') return translateLabel(`${label} 1`);
  if (key === 'street2') return isBook && lang === 'de' ? 'Extra Info Anschrift:' : translateLabel(`${label} 2`);
  return key === 'shortCode' ? translateLabel(label) : label;
}

function hintOf(key: Key, text: string, rule: AddressFieldRule, isChecked: boolean): string | undefined {
  if (key === 'shortCode') return isChecked && !text ? rule.inputEmptyMsg : rule.inputNormalMsg;
  // what the customer typed may be good for the country before
  return text && (!isChecked || FORMAT_HINT_FIELDS.includes(key)) ? rule.inputErrorMsg : rule.inputNormalMsg;
}

function warningsOf(key: Key, { countryId }: CustomerAddress, { isDoubtful }: FormContext): string[] {
  const isPlace = ['countryName', 'state', 'city', 'zip'].includes(key);
  return [
    ...(key === 'countryName' && countryId === GEORGIA ? [GEORGIA_NOTE] : []),
    ...(isPlace && isDoubtful ? [DOUBLE_CHECK_TEXT] : []),
  ];
}

function validateField(
  key: Key,
  address: CustomerAddress,
  { rules }: CountryRules,
  context: FormContext,
): string | undefined {
  const [, ruleName, , required]: FieldSettings = FIELDS[key];
  const rule = rules[ruleName];
  if (key === 'countryName' ? !address.countryId : !address[key]) {
    // the shop's messages for names go by the place of the field
    const ruleByPosition =
      context.lang === 'jp' && { firstName: rules.LastName, lastName: rules.FirstName }[key as string];
    return required ? (ruleByPosition || rule)?.inputEmptyMsg || 'Required' : undefined;
  }
  if (key === 'countryName') return undefined;
  const tested = textToTest(key, address, rules);
  const isTooLong = key === 'phone' && tested.length > (rule?.inputLength || Infinity);
  if (rule && (isTooLong || !matches(rule, tested))) return rule.inputErrorMsg || 'Required';
  const { firstName = '', lastName = '' } = address;
  const isName = key === 'firstName' || key === 'lastName';
  return context.isBook && isName && firstName.length + lastName.length > 35 ? NAME_TOO_LONG : undefined;
}

function textToTest(key: Key, address: CustomerAddress, rules: CountryRules['rules']): string {
  if (key === 'phone') return withoutBlanks(address.phone ?? '');
  return (key === 'zip' ? zipToSend(address, rules) : address[key]) ?? '';
}

function customsField(
  { key, label, hints, required, maxLength, isName, mistake }: Identifier,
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
    mistake: mistake?.(address),
  };
  return field;
}

const withoutBlanks = (text: string) => text.replace(/\s/g, '');

/** Countries where the blank is a part of the postal code. */
const ZIP_WITH_BLANK = [CANADA, CZECHIA, GREECE, NETHERLANDS, SWEDEN, MALTA];

function zipToSend({ countryId, zip }: CustomerAddress, { ZIPCode }: CountryRules['rules']): string | undefined {
  const keepsBlanks = ZIPCode?.countryId === -1 || ZIP_WITH_BLANK.includes(countryId ?? 0);
  return keepsBlanks ? zip : zip?.replaceAll(' ', '');
}

/** The address as the shop wants to have it. What the form shows stays as it was typed. */
export function addressToSend(address: CustomerAddress, { rules, euCountryIds }: CountryRules): CustomerAddress {
  const sent = {
    ...address,
    phone: address.phone?.replace('+', '').replaceAll(' ', ''),
    zip: zipToSend(address, rules),
  };
  for (const { key, isPlain } of identifiersOf(address.countryId ?? 0, euCountryIds)) {
    if (isPlain) sent[key] = plainCode(address[key] ?? '');
  }
  return sent;
}
