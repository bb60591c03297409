import {
  ARGENTINA,
  AUSTRALIA,
  BERMUDA,
  BRAZIL,
  FRANCE,
  INDONESIA,
  KOREA,
  MEXICO,
  NORWAY,
  SOUTH_AFRICA,
} from '../../../../core/country-and-shipping-ids';
import { CustomerAddress } from '../../../../core/records/address';
import { ABN_MISSING_TEXT, ENTITY_MISSING_TEXT, validateAbn } from './abn';
import { eoriNotesFor, EoriValidator } from './eori-validator';
import { fullToHalf } from './field-pattern';

/** A number or name that customs ask for. Its texts are dictionary keys. */
export interface Identifier {
  /** Field of the address. Each country uses the two fields for its own numbers. */
  key: 'cPFCode' | 'anotherCPFCode';
  label: string;
  /** Sentences below the field, each on its own line. */
  hints?: string[];
  required?: boolean;
  /** Default: 30 characters. */
  maxLength?: number;
  /** Whether the identifier is a name, so that its blanks are kept. */
  isName?: boolean;
  /** Whether only its letters and digits are sent. */
  isPlain?: boolean;
  /** Returns the error message, or undefined if the identifier is valid. */
  validate?: (address: CustomerAddress) => string | undefined;
}

/** EORI number, with the hints and the format of the country. */
const eoriField = (countryId: number): Identifier => ({
  key: 'cPFCode',
  label: 'EORI No.',
  isPlain: true,
  hints: [
    'Please enter your EORI number. If your order is for commercial use, it will make customs clearance smoother.',
    ...eoriNotesFor(countryId),
  ],
  validate: ({ cPFCode }) =>
    cPFCode && !EoriValidator.validEori(countryId, lettersAndDigitsOf(cPFCode))
      ? EoriValidator.messageFor(countryId)
      : undefined,
});

/** VAT number in and around the EU. The hints say what it is good for in the country. Its format is not checked. */
const euVatField = (countryId: number): Identifier => ({
  key: 'anotherCPFCode',
  label: 'VAT Code',
  isPlain: true,
  hints: [
    countryId === NORWAY
      ? 'To facilitate customs clearance, please provide your VAT No.'
      : 'Please enter your VAT Code. Providing the VAT number in advance can avoid extra costs during customs clearance.',
    ...(countryId === FRANCE
      ? [
          'The VAT number is required for declared amounts over €150, but it is not required when the shipping method is SL EUR.',
        ]
      : []),
  ],
});

/** VAT number outside Europe, with a general hint and `moreHintKeys`. */
const vatField = (...moreHintKeys: string[]): Identifier => ({
  key: 'anotherCPFCode',
  label: 'VAT Code',
  hints: [
    'Please enter your VAT number. If your order is for commercial use, it will make customs clearance smoother.',
    ...moreHintKeys,
  ],
});

const CAPS_TEXT =
  'To facilitate customs clearance, please provide your CAPS ID (Bermuda Importer Registration Number).';

/** Identifiers of the countries with rules of their own. */
const COUNTRY_IDENTIFIERS: Record<number, Identifier[]> = {
  [ARGENTINA]: [vatField()],
  [AUSTRALIA]: [
    {
      key: 'cPFCode',
      label: 'Australian Business Numbers',
      maxLength: 11,
      validate: ({ cPFCode, anotherCPFCode }) =>
        cPFCode ? validateAbn(cPFCode) : anotherCPFCode ? ABN_MISSING_TEXT : undefined,
    },
    {
      key: 'anotherCPFCode',
      label: 'Entity Name',
      isName: true,
      validate: ({ cPFCode, anotherCPFCode }) => (cPFCode && !anotherCPFCode ? ENTITY_MISSING_TEXT : undefined),
    },
  ],
  [BRAZIL]: [vatField()],
  [INDONESIA]: [vatField('The VAT  number is required when the shipping method is UPS.')],
  [KOREA]: [
    {
      key: 'cPFCode',
      label: 'CCIC No.',
      hints: [
        'If you want to ship by DHL/FedEx/UPS, please write your CCIC NO. If you don’t have one, just leave it blank.',
      ],
    },
  ],
  [MEXICO]: [
    {
      key: 'cPFCode',
      label: 'RFC No.',
      hints: ['Please provide your RFC No. in advance to avoid additional costs during customs clearance.'],
    },
  ],
  [SOUTH_AFRICA]: [
    {
      key: 'cPFCode',
      label: 'ID Card No.',
      hints: [
        'If you want to ship via UPS, please provide your ID Card Number, as it is required for customs clearance.',
      ],
    },
  ],
  [BERMUDA]: [
    {
      key: 'cPFCode',
      label: 'CAPS ID',
      hints: [CAPS_TEXT],
      required: true,
      validate: ({ cPFCode }) => (cPFCode ? undefined : CAPS_TEXT),
    },
  ],
};

/** Returns the numbers and names, if any, that customs of a country ask for. Most are optional. */
export function identifiersOf(countryId: number, euCountryIds: number[]): Identifier[] {
  if (COUNTRY_IDENTIFIERS[countryId]) return COUNTRY_IDENTIFIERS[countryId];
  if (!euCountryIds.includes(countryId)) return [];
  return countryId === NORWAY ? [euVatField(countryId)] : [eoriField(countryId), euVatField(countryId)];
}

/** Returns only the letters and digits of a code. Full-width characters become normal ones. */
export const lettersAndDigitsOf = (code: string) => fullToHalf(code).replace(/[^a-z\d]/gi, '');
