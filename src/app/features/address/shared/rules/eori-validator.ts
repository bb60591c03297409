import {
  AUSTRIA,
  BELGIUM,
  BULGARIA,
  CANARY_ISLANDS,
  CROATIA,
  CYPRUS,
  CZECHIA,
  DENMARK,
  ESTONIA,
  FINLAND,
  FRANCE,
  GERMANY,
  GREAT_BRITAIN,
  GREECE,
  HUNGARY,
  IRELAND,
  ITALY,
  LATVIA,
  LITHUANIA,
  LUXEMBOURG,
  MALTA,
  NETHERLANDS,
  NORWAY,
  POLAND,
  PORTUGAL,
  ROMANIA,
  SLOVAKIA,
  SLOVENIA,
  SPAIN,
  SWEDEN,
} from '../../../../core/country-and-shipping-ids';

/** Formats of EORI numbers, by country id. */
const FORMATS: Record<number, [pattern: RegExp, description: string, example: string]> = {
  [GERMANY]: [/^DE\d{7,15}$/i, '[Country Code][7-15 Digits]', 'DE123456789012345'],
  [FRANCE]: [/^FR\d{9,14}$/i, '[Country Code][9-14 Digits]', 'FR12345678901234'],
  [GREAT_BRITAIN]: [/^GB\d{5,9}000$/i, '[Country Code][5-9 Digits][000]', 'GB123456789000'],
  [SPAIN]: [
    /^ES(\d{8}[a-z]|[a-z]\d{8}|[a-z]\d{7}[a-z])$/i,
    '[Country Code][8 Digits][1 Letter] or [Country Code][1 Letter][8 Digits] or [Country Code][1 Letter][7 Digits][1 Letter]',
    'ES12345678X or ESX12345678 or ESY1234567X',
  ],
  [ITALY]: [/^IT\d{11}$/i, '[Country Code][11 Digits]', 'IT12345678901'],
  [NETHERLANDS]: [
    /^NL(\d{9,10}|\d{9}[a-z]\d{2})$/i,
    '[Country Code][9-10 Digits] or [Country Code][9 Digits][Suffix]',
    'NL123456789 or NL123456789B01',
  ],
  [BELGIUM]: [/^BE\d{10}$/i, '[Country Code][10 Digits]', 'BE1234567890'],
  [POLAND]: [/^PL\d{10}00000$/i, '[Country Code][10 Digits][00000]', 'PL123456789100000'],
  [SWEDEN]: [
    /^SE\d{10}(01)?$/i,
    '[Country Code][10 Digits] or [Country Code][10 Digits][01]',
    'SE1234567890 or SE123456789001',
  ],
  [IRELAND]: [/^IE\d{7}[a-z]$/i, '[Country Code][7 Digits][1 Letter]', 'IE1234567X'],
  [PORTUGAL]: [/^PT\d{9}$/i, '[Country Code][9 Digits]', 'PT123456789'],
  [LATVIA]: [/^LV\d{11}$/i, '[Country Code][11 Digits]', 'LV12345678901'],
  [ESTONIA]: [/^EE\d{8}$/i, '[Country Code][8 Digits]', 'EE12345678'],
  [FINLAND]: [/^FI\d{8}$/i, '[Country Code][8 Digits]', 'FI12345678'],
  [AUSTRIA]: [
    /^AT(EOS\d{10}|U\d{8})$/i,
    '[Country Code][EOS][10 Digits] or [Country Code][U][8 Digits]',
    'ATEOS1234567890 or ATU12345678',
  ],
  [LUXEMBOURG]: [/^LU\d{8}$/i, '[Country Code][8 Digits]', 'LU12345678'],
  [CZECHIA]: [/^CZ(\d{8}|\d{10})$/i, '[Country Code][8 or 10 Digits]', 'CZ12345678'],
  [BULGARIA]: [/^BG[a-z]\d{9}ZZZZ\d$/i, '[Country Code][1 Letter][9 Digits][ZZZZ][1 Digit]', 'BGC123456789ZZZZ1'],
  [CYPRUS]: [/^CY\d{8}[a-z]$/i, '[Country Code][8 Digits][1 Letter]', 'CY12345678G'],
  [CROATIA]: [/^HR\d{11}$/i, '[Country Code][11 Digits]', 'HR12345678901'],
  [DENMARK]: [/^DK\d{8}$/i, '[Country Code][8 Digits]', 'DK12345678'],
  [GREECE]: [/^(GR|EL)\d{9}$/i, '[Country Code][9 Digits]', 'EL123456789 or GR123456789'],
  [HUNGARY]: [/^HU\d{10}$/i, '[Country Code][10 Digits]', 'HU1234567890'],
  [LITHUANIA]: [/^LT(\d{9}|LT\d{13})$/i, '[Country Code][9 or 13 Digits]', 'LT123456789 or LTLT0000000012345'],
  [MALTA]: [/^MT\d{8}$/i, '[Country Code][8 Digits]', 'MT12345678'],
  [ROMANIA]: [/^RO(\d{8}|\d{13})$/i, '[Country Code][8 or 13 Digits]', 'RO1234567890123'],
  [SLOVAKIA]: [/^SK\d{10}$/i, '[Country Code][10 Digits]', 'SK1234567890'],
  [SLOVENIA]: [/^SI\d{8}$/i, '[Country Code][8 Digits]', 'SI12345678'],
};

const UPS_NOTE = 'The EORI number is required when the shipping method is UPS.';
const UPS_ABOVE_150_NOTE =
  'The EORI number is required if the declared amount is more than €150 and the shipping method is UPS.';

/** When carriers require an EORI number, by country. */
const EORI_NOTES: [countries: number[], note: string][] = [
  [
    [BELGIUM, BULGARIA, CZECHIA, DENMARK, GREAT_BRITAIN, GREECE, CROATIA, ITALY, POLAND, PORTUGAL, SWEDEN, CYPRUS],
    UPS_NOTE,
  ],
  [
    [
      AUSTRIA,
      ESTONIA,
      FINLAND,
      HUNGARY,
      IRELAND,
      LITHUANIA,
      LUXEMBOURG,
      LATVIA,
      NETHERLANDS,
      SLOVENIA,
      SLOVAKIA,
      MALTA,
    ],
    UPS_ABOVE_150_NOTE,
  ],
  [[GERMANY, FRANCE], 'The EORI number is required when the shipping method is DHL/Fedex/UPS.'],
  [[SPAIN, CANARY_ISLANDS], 'The EORI number is required when the shipping method is Fedex/UPS.'],
  [[ROMANIA], 'The EORI number is required when the shipping method is not duty free.'],
];

/** Checks EORI numbers, by which customs in and around the European Union identify importers. */
export class EoriValidator {
  /** Whether the number, given without blanks, has the format of the country. True if the country has no known format. */
  static validEori(countryId: number | undefined, eori: string): boolean {
    if (countryId === NORWAY) return /^[a-z]*\d{0,15}$/i.test(eori);
    return FORMATS[countryId ?? 0]?.[0].test(eori) ?? true;
  }

  /** Returns the untranslated error message for a wrong number. */
  static messageFor(countryId: number | undefined): string {
    const [, description, example] = FORMATS[countryId ?? 0] ?? [];
    return description
      ? `Please ensure your EORI number is in the correct format: ${description}, e.g., ${example}.`
      : 'Please ensure that your EORI number is in the correct format and contains no more than 15 digits.';
  }
}

/** Returns the sentence that says when carriers require an EORI number in the country, if there is one. */
export const eoriNotesFor = (countryId: number): string[] =>
  EORI_NOTES.filter(([countries]) => countries.includes(countryId)).map(([, note]) => note);
