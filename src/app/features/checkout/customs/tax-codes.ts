import { SAUDI_ARABIA } from '../../../core/country-and-shipping-ids';
import { CustomerAddress } from '../../../core/records/address';
import { fullToHalf } from '../../address/shared/rules/field-pattern';
import { lettersAndDigitsOf } from '../../address/shared/rules/identifiers';
import { Parcel } from './parcel';

/** The numbers that customs ask for. */
export interface TaxCodes {
  /** Identifies the importer: for example an EORI number, or the short address in Saudi Arabia. */
  mainTaxCode: string;
  /** Normally the VAT number. In Australia, the name of the business. */
  anotherTaxCode: string;
}

/** Returns the number as customs write it: under EORI rules only letters and digits. */
export const normalizeTaxCode = (code: string, parcel: Parcel): string =>
  parcel.isUnderEoriRules ? lettersAndDigitsOf(code) : fullToHalf(code).trim();

export function taxCodesOf({ countryId, cPFCode, anotherCPFCode, shortCode }: CustomerAddress): TaxCodes {
  const mainTaxCode = countryId === SAUDI_ARABIA ? shortCode : cPFCode;
  return { mainTaxCode: mainTaxCode ?? '', anotherTaxCode: anotherCPFCode ?? '' };
}

export function hasTaxCodes(address: CustomerAddress, { mainTaxCode, anotherTaxCode }: TaxCodes): boolean {
  const codes = taxCodesOf(address);
  return codes.mainTaxCode === mainTaxCode && codes.anotherTaxCode === anotherTaxCode;
}

export function withTaxCodes(address: CustomerAddress, { mainTaxCode, anotherTaxCode }: TaxCodes): CustomerAddress {
  const main = address.countryId === SAUDI_ARABIA ? { shortCode: mainTaxCode } : { cPFCode: mainTaxCode };
  return { ...address, ...main, anotherCPFCode: anotherTaxCode };
}
