import type { Country } from '../../src/app/core/records/address';

interface CountryFacts {
  id: number;
  /** ISO code, used to translate the name. */
  code: string;
  /** International dialling code. */
  calling: string;
  /** Pattern of the postal codes, and an example. */
  zip?: string;
  example?: string;
}

type Row = [id: number, code: string, calling: string, zip?: string, example?: string];

/** The ids are the server's own. Customs and shipping rules refer to them. */
const rows: Row[] = [
  [2, 'AE', '971'],
  [4, 'AR', '54', '([A-Z]\\d{4}[A-Z]{3}|\\d{4})', '1425'],
  [5, 'AT', '43', '\\d{4}', '1070'],
  [6, 'AU', '61', '\\d{4}', '3065'],
  [8, 'BE', '32', '\\d{4}', '1050'],
  [9, 'BG', '359', '\\d{4}', '1000'],
  [13, 'BR', '55', '\\d{5}-\\d{3}', '01310-100'],
  [16, 'CA', '1', '[A-Za-z]\\d[A-Za-z] ?\\d[A-Za-z]\\d', 'M5V 2T6'],
  [18, 'CH', '41', '\\d{4}', '8004'],
  [19, 'CL', '56', '\\d{7}', '8320000'],
  [23, 'CZ', '420', '\\d{3} ?\\d{2}', '110 00'],
  [24, 'DE', '49', '\\d{5}', '10999'],
  [25, 'DK', '45', '\\d{4}', '2200'],
  [29, 'EE', '372', '\\d{5}', '10111'],
  [31, 'ES', '34', '\\d{5}', '28004'],
  [32, 'FI', '358', '\\d{5}', '00120'],
  [34, 'FR', '33', '\\d{5}', '69005'],
  [35, 'GB', '44', '[A-Za-z]{1,2}\\d[A-Za-z\\d]?\\d[A-Za-z]{2}', 'BS1 4DJ'],
  [36, 'GE', '995', '\\d{4}', '0105'],
  [37, 'GR', '30', '\\d{3} ?\\d{2}', '105 57'],
  [41, 'HR', '385', '\\d{5}', '10000'],
  [42, 'HU', '36', '\\d{4}', '1052'],
  [43, 'ID', '62', '\\d{5}', '10110'],
  [44, 'IE', '353', '[A-Za-z]\\d[\\dWw][A-Za-z\\d]{4}', 'T12 N2E5'],
  [45, 'IL', '972', '\\d{7}', '6473921'],
  [46, 'IN', '91', '\\d{6}', '560001'],
  [49, 'IS', '354', '\\d{3}', '101'],
  [50, 'IT', '39', '\\d{5}', '50122'],
  [53, 'JP', '81', '\\d{3}-?\\d{4}', '150-0001'],
  [56, 'KR', '82', '\\d{5}', '04524'],
  [61, 'LT', '370', '(LT-)?\\d{5}', '01103'],
  [62, 'LU', '352', '\\d{4}', '1111'],
  [63, 'LV', '371', '(LV-)?\\d{4}', 'LV-1050'],
  [71, 'MX', '52', '\\d{5}', '06700'],
  [72, 'MY', '60', '\\d{5}', '50450'],
  [74, 'NL', '31', '\\d{4} ?[A-Za-z]{2}', '1017 AB'],
  [75, 'NO', '47', '\\d{4}', '0182'],
  [77, 'NZ', '64', '\\d{4}', '6011'],
  [81, 'PH', '63', '\\d{4}', '1200'],
  [82, 'PL', '48', '\\d{2}-?\\d{3}', '00-031'],
  [84, 'PT', '351', '\\d{4}-?\\d{3}', '1200-109'],
  [87, 'RO', '40', '\\d{6}', '010011'],
  [88, 'RU', '7', '\\d{6}', '190000'],
  [89, 'SA', '966', '\\d{5}', '12211'],
  [90, 'SE', '46', '\\d{3} ?\\d{2}', '118 20'],
  [91, 'SG', '65', '\\d{6}', '238801'],
  [92, 'SI', '386', '\\d{4}', '1000'],
  [93, 'SK', '421', '\\d{5}', '81101'],
  [95, 'TH', '66', '\\d{5}', '10110'],
  [97, 'TR', '90', '\\d{5}', '34421'],
  [100, 'UA', '380', '\\d{5}', '01001'],
  [103, 'US', '1', '\\d{5}(-?\\d{4})?', '97214'],
  [107, 'ZA', '27', '\\d{4}', '8001'],
  [109, 'TW', '886', '\\d{3}(\\d{2,3})?', '106'],
  [114, 'CY', '357', '\\d{4}', '1010'],
  [152, 'MT', '356', '[A-Za-z]{3} ?\\d{4}', 'VLT 1117'],
  [164, 'BM', '1441', '[A-Za-z]{2} ?\\d{2}', 'HM 12'],
  [261, 'IC', '34', '(35|38)\\d{3}', '35001'],
];

export const countries: CountryFacts[] = rows.map(([id, code, calling, zip, example]) => ({
  id,
  code,
  calling,
  zip,
  example,
}));

/** Countries in the customs union of the European Union. */
export const euCountryIds = [
  5, 8, 9, 23, 24, 25, 29, 31, 32, 34, 37, 41, 42, 44, 50, 61, 62, 63, 74, 82, 84, 87, 90, 92, 93, 114, 152,
];

/** Country without any shipping method. */
export const ICELAND = 49;

const localeOf = (lang: string) => (lang === 'jp' ? 'ja' : lang);

export const localizeAddress = <Address extends { countryId?: number }>(address: Address, lang: string) => ({
  ...address,
  countryName: countryName(address.countryId, lang),
});

export function countryName(id: number | undefined, lang: string): string {
  const code = countries.find((country) => country.id === id)?.code;
  return code ? new Intl.DisplayNames([localeOf(lang)], { type: 'region' }).of(code)! : '';
}

/** Returns all countries, sorted by translated name. */
export function countriesIn(lang: string): Country[] {
  return countries
    .map(({ id, calling }) => ({ id, name: countryName(id, lang), areaCode: calling }))
    .sort((one, other) => one.name.localeCompare(other.name, localeOf(lang)));
}
