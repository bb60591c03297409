import {
  ARGENTINA,
  BERMUDA,
  BRAZIL,
  CANARY_ISLANDS,
  EU_EXPRESS,
  FRANCE,
  GERMANY,
  GREAT_BRITAIN,
  INDONESIA,
  KOREA,
  KOREA_METHODS_WITHOUT_CCIC_NOTICE,
  MEXICO,
  NORWAY,
  ROMANIA,
  SAUDI_ARABIA,
  SOUTH_AFRICA,
  SPAIN,
  TAIWAN,
  TOLL_COURIER,
} from '../../../core/country-and-shipping-ids';
import { EoriValidator } from '../../address/shared/rules/eori-validator';
import { Parcel } from './parcel';
import { normalizeTaxCode, TaxCodes, taxCodesOf } from './tax-codes';

/** A form field for a tax number. Its texts are translated when they are shown. */
export interface TaxCodeField {
  key: keyof TaxCodes;
  label: string;
  required: boolean;
  maxLength: number;
  /** The important sentence below the field. */
  warning?: string;
  note?: string;
  errorText?: string;
}

/** When to ask for a tax number. `warning` and `note` have default texts. Empty texts are not shown. */
interface Rule {
  when: (parcel: Parcel) => boolean;
  /** Field that holds the number, if it is not the usual one. */
  key?: keyof TaxCodes;
  warning?: string;
  note?: string;
  errorMessage?: string;
  pattern?: RegExp;
  maxLength?: number;
  isOptional?: boolean;
}

const EORI = 'EORI No.';
const VAT = 'VAT Code';

const VAT_REQUIRED = {
  warning: 'The VAT number is required for this shipping method.',
  note: 'If you do not have an VAT number, please change your shipping method.',
};
const EORI_REQUIRED = {
  warning: 'The EORI number is required for this shipping method.',
  note: 'If you do not have an EORI number, please change your shipping method.',
};
const BOTH_REQUIRED = {
  warning: 'To facilitate customs clearance, please provide your VAT No. and EORI No.',
  note: 'If unavailable, select another shipping method.',
};

const RFC_ADVICE = 'Please provide your RFC No. in advance to avoid additional costs during customs clearance.';
const RFC_AUTHORISATION =
  'After shipment, the carrier will send you an authorization link. Please provide your RFC No. and complete the authorization within 72 hours upon receiving the link. If not processed within 72 hours, the shipment will be returned, and any resulting costs will be the responsibility of the recipient.';
const RFC = { errorMessage: 'The RFC No. you entered is not valid.', pattern: /^[a-z\d]{10,}$/i };
const CCIC =
  'If you want to ship by DHL/FedEx/UPS, please write your CCIC NO. which is required for customs clearance.';
const CAPS = 'To facilitate customs clearance, please provide your CAPS ID (Bermuda Importer Registration Number).';
const ID_CARD =
  'If you want to ship via UPS, please provide your ID Card Number, as it is required for customs clearance.';
const TOLL_CODE = 'TOLL requires VAT Code Or ID Card Number. If you have none, please select other shipping method.';
const SHORT_ADDRESS =
  'Tips: 1) Format: Four letters + four numbers (e.g., ABCD1234). <br>2) Register or retrieve your National Address via Saudi Post (SPL) or official platforms such as Absher, Tawakkalna, and Sehhaty.';

/** Only the first rule that applies is used. */
const IMPORTER_NUMBER_RULES: Rule[] = [
  // countries with their own kind of number
  {
    when: (parcel) => parcel.goesTo(SAUDI_ARABIA),
    warning:
      'According to the new regulations of the Saudi government, starting from January 1, 2026, all packages sent to Saudi Arabia must provide a Short Address Code.',
    note: SHORT_ADDRESS,
    errorMessage: SHORT_ADDRESS,
    pattern: /^[a-z\d]+$/i,
    maxLength: 8,
  },
  {
    when: (parcel) => parcel.goesTo(SOUTH_AFRICA) && parcel.isCarriedBy('upsDirect') && !parcel.isFreeDuty,
    warning: ID_CARD,
    errorMessage: ID_CARD,
  },
  { when: (parcel) => parcel.goesTo(ARGENTINA, BRAZIL), errorMessage: 'Please input your VAT Code.' },
  {
    when: (parcel) => parcel.goesTo(MEXICO) && parcel.isExpress,
    warning: RFC_AUTHORISATION,
    note: '',
    ...RFC,
  },
  { when: (parcel) => parcel.goesTo(MEXICO) && parcel.declaredUsd < 2500, warning: RFC_ADVICE, note: '', ...RFC },
  {
    when: (parcel) =>
      parcel.goesTo(KOREA) && parcel.isExpress && parcel.usesMethod(...KOREA_METHODS_WITHOUT_CCIC_NOTICE),
    warning: '',
    note: '',
    errorMessage: CCIC,
  },
  {
    when: (parcel) => parcel.goesTo(KOREA) && parcel.isExpress,
    warning: CCIC,
    note: 'If you do not have an CCIC number, please change your shipping method.',
    errorMessage: CCIC,
  },
  { when: (parcel) => parcel.goesTo(BERMUDA), warning: CAPS, note: '', errorMessage: CAPS },
  {
    when: (parcel) => parcel.goesTo(TAIWAN) && parcel.usesMethod(TOLL_COURIER),
    key: 'mainTaxCode',
    warning: TOLL_CODE,
    note: '',
    errorMessage: TOLL_CODE,
  },

  // in the European Union, goods above 150 euros are subject to duty
  {
    when: (parcel) =>
      parcel.goesTo(SPAIN, CANARY_ISLANDS) &&
      parcel.isCarriedBy('fedexFamily', 'upsFamily') &&
      parcel.declaredEur > 150,
  },
  { when: (parcel) => parcel.goesTo(GERMANY, FRANCE) && parcel.isExpress && parcel.declaredEur > 150 },
  { when: (parcel) => parcel.goesTo(ROMANIA) && !parcel.isFreeDuty && parcel.declaredEur > 150 },
  {
    when: (parcel) =>
      parcel.isIn('euDutyRequiredCountryId') && parcel.isCarriedBy('upsFamily') && parcel.declaredEur > 150,
    note: 'If you do not have a EORI number, please change the shipping method or the amount.',
  },

  // companies need the number for goods of any value
  {
    when: (parcel) => parcel.isUnderEoriRules && parcel.isForCompany && parcel.isExpress && parcel.declaredEur <= 150,
  },
  { when: (parcel) => requiresEori(parcel) },

  {
    when: (parcel) =>
      parcel.isIn('euDutyOptionalCountryId') && parcel.isCarriedBy('upsFamily') && parcel.declaredEur > 150,
    warning: '',
    note: 'Please enter your EORI number. If your order is for commercial use, it will make customs clearance smoother.',
    isOptional: true,
  },
];

/** Whether the destination has EORI numbers and the shipping method requires one, `EU_EXPRESS` only of companies. */
const requiresEori = (parcel: Parcel): boolean =>
  parcel.orderData.invoice.type === 'EORI' &&
  (parcel.isEoriRequiredByMethod || (parcel.isUnderEoriRules && parcel.isForCompany && parcel.usesMethod(EU_EXPRESS)));

const VAT_NUMBER_RULES: Rule[] = [
  {
    // unless the first number already is the VAT number
    when: (parcel) => parcel.goesTo(ARGENTINA, BRAZIL) && labelOf(parcel.orderData.invoice.type, parcel) !== VAT,
    warning: '',
    errorMessage: 'Please input your VAT Code.',
  },
  { when: (parcel) => parcel.goesTo(INDONESIA) && parcel.isCarriedBy('upsDirect') && !parcel.isFreeDuty },
  {
    when: (parcel) =>
      parcel.goesTo(NORWAY) && parcel.isCarriedBy('norwayArr') && !parcel.isFreeDuty && isBelowVatThreshold(parcel),
    warning: 'To facilitate customs clearance, please provide your VAT No.',
    note: "According to Norwegian tax regulations, your order will incur a 25% VAT, with an estimated tax of at least <span style='font-weight: bold;'>{0}</span>, which must be paid by the recipient directly to the carrier or customs. Please confirm that you understand the fees before placing your order.",
  },
  {
    when: (parcel) =>
      (parcel.isUnderEoriRules || parcel.goesTo(CANARY_ISLANDS)) && parcel.isForCompany && parcel.isExpress,
  },
];

/** The threshold is in the currency of the country. */
function isBelowVatThreshold({ declaredUsd, orderData }: Parcel): boolean {
  const setting = orderData.totalPrice.invoiceSetting;
  return !!setting && declaredUsd * setting.rate < setting.lowerThanAmount;
}

/** Returns the label for a kind of tax number, such as "FISCAL", in the destination country. Default: `VAT`. */
function labelOf(kind: string | undefined, parcel: Parcel): string {
  if (kind === 'EORI') return EORI;
  if (kind === 'FISCAL') return 'Fiscal Code';
  if (parcel.goesTo(KOREA)) return 'CCIC No.';
  if (kind === 'NPWP') return 'NPWP';
  if (parcel.goesTo(SOUTH_AFRICA)) return 'ID Card No.';
  if (parcel.goesTo(MEXICO)) return 'RFC No.';
  if (parcel.goesTo(BERMUDA)) return 'CAPS ID';
  return parcel.goesTo(SAUDI_ARABIA) ? 'Short Address Code' : VAT;
}

/**
 * Returns the fields for the tax numbers that the customer must or may enter, with the errors in the typed numbers. They
 * depend on the destination, the shipping method and the declared value.
 */
export function taxCodeFields(parcel: Parcel, typed: TaxCodes): TaxCodeField[] {
  if (parcel.isPickedUp) return [];
  const { type, anotherTaxType } = parcel.orderData.invoice;
  const importerField = findField('mainTaxCode', IMPORTER_NUMBER_RULES, labelOf(type, parcel), parcel, typed);
  const vatField = findField('anotherTaxCode', VAT_NUMBER_RULES, labelOf(anotherTaxType, parcel), parcel, typed);
  if (!importerField || !vatField) return [importerField ?? vatField].filter((code) => !!code);
  // both rules may need the same number
  if (importerField.key === vatField.key) return [vatField];
  if (vatField.warning !== VAT_REQUIRED.warning) return [importerField, vatField];
  return [
    { ...importerField, warning: undefined, note: undefined },
    { ...vatField, ...BOTH_REQUIRED },
  ];
}

/** Returns the form field for the first rule that applies, if any, with the error in the typed number. */
function findField(
  defaultKey: keyof TaxCodes,
  rules: Rule[],
  label: string,
  parcel: Parcel,
  typed: TaxCodes,
): TaxCodeField | undefined {
  const rule = rules.find(({ when }) => when(parcel));
  if (!rule) return undefined;
  // a VAT number belongs in `anotherTaxCode`, whichever rules require it
  const key = rule.key ?? (label === VAT ? 'anotherTaxCode' : defaultKey);
  const { warning, note } = { ...(label === EORI ? EORI_REQUIRED : VAT_REQUIRED), ...rule };
  const errorText = validateCode(normalizeTaxCode(typed[key], parcel), label, rule, parcel);
  return { key, label, required: !rule.isOptional, maxLength: rule.maxLength ?? 30, warning, note, errorText };
}

/** Returns the error message for a tax number, or undefined if it is valid. The number must already be normalized. */
function validateCode(code: string, label: string, rule: Rule, parcel: Parcel): string | undefined {
  const isMissing = !code && !rule.isOptional;
  if (isMissing || code.length > 30 || (rule.pattern && !rule.pattern.test(code))) {
    return rule.errorMessage ?? (label === EORI ? eoriErrorMessage(parcel) : VAT_REQUIRED.warning);
  }
  const country = parcel.orderData.address.countryId;
  const isWrong = label === EORI && parcel.isUnderEoriRules && code && !EoriValidator.validEori(country, code);
  return isWrong ? EoriValidator.messageFor(country) : undefined;
}

/** Returns the message for a missing or too long EORI number, which depends on the destination. */
function eoriErrorMessage(parcel: Parcel): string {
  if (parcel.isUnderEoriRules || parcel.goesTo(GREAT_BRITAIN, CANARY_ISLANDS)) {
    return 'Please enter your EORI NO. with no more than 30 characters.';
  }
  const { deliveryName } = parcel.method;
  return '{0} requires EORI. If you have none, please select other shipping method.'.zvtranslate(deliveryName);
}

/** Returns the tax numbers for the order: the typed ones, and those of the address where no field is shown. */
export function taxCodesToSend(parcel: Parcel, typed: TaxCodes): TaxCodes {
  const codes = taxCodesOf(parcel.orderData.address);
  for (const { key } of taxCodeFields(parcel, typed)) codes[key] = typed[key];
  return {
    mainTaxCode: normalizeTaxCode(codes.mainTaxCode, parcel),
    anotherTaxCode: normalizeTaxCode(codes.anotherTaxCode, parcel),
  };
}
