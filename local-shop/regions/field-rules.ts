import type { AddressFieldRule, CustomerAddress, ShippingAddressSetting } from '../../src/app/core/records/address';
import { countries, countryName } from './countries';

type Translate = (text: string, argument?: string) => string;

/** Returns the app's rules for the address fields of a country. */
export function fieldRules(countryId: number, lang: string, translate: Translate): ShippingAddressSetting | undefined {
  const country = countries.find(({ id }) => id === countryId);
  if (!country) return undefined;
  const { zip, example } = country;
  const rule = (regex: string, empty: string, wrong = '', more: AddressFieldRule = {}): AddressFieldRule => ({
    regex,
    inputEmptyMsg: translate(empty),
    inputErrorMsg: wrong && translate(wrong, example),
    inputNormalMsg: '',
    placeholderMsg: '',
    ...more,
  });
  const digits = 'Digits only, without the code of the country.';
  const name = 'Letters only.';
  const names = ['Please enter your first name.', 'Please enter your last name.'];
  // in Japan, the first field is the last name
  if (lang === 'jp') names.reverse();
  return {
    FirstName: rule('^\\D+$', names[0], name),
    LastName: rule('^\\D+$', names[1], name),
    PhoneNumber: rule('^[\\d()./-]{6,15}$', 'Please enter your phone number.', digits, { inputLength: 15 }),
    AddressLine1: rule('\\S{2}', 'Please enter the street and the number of the house.', '', { inputLength: 35 }),
    AddressLine2: rule('', '', '', { inputLength: 35 }),
    CountryRegion: rule('', 'Please choose the country.'),
    StateProvince: rule('\\S', 'Please choose or enter the state or province.'),
    CityTown: rule('^\\D+$', 'Please enter the city or town.', name),
    // escaped twice, because some rules of real shops are
    ZIPCode: rule(
      zip ? `^${zip}$`.replaceAll('\\', '\\\\') : '',
      'Please enter the postal code.',
      zip && 'Postal codes there look like this: {0}',
    ),
    Mobile: rule('^[\\d()./ -]{6,30}$', '', digits),
    CompanyName: rule('', ''),
    ShortAddressCode: rule('^[A-Za-z]{4}\\d{4}$', '', 'Four letters and four digits, such as ABCD1234.'),
  };
}

/** Whether a required field is empty or the country is unknown. */
export function isIncomplete({ firstName, lastName, phone, street1, city, state, zip, countryId }: CustomerAddress) {
  return (
    [firstName, lastName, phone, street1, city, state, zip].some((text) => !text?.trim()) ||
    !countryName(countryId, 'en')
  );
}
