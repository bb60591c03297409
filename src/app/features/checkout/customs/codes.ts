import { SAUDI_ARABIA } from '../../../core/places';
import { CustomerAddress } from '../../../core/records/address';
import { fullToHalf } from '../../address/pieces/rules/field-pattern';
import { plainCode } from '../../address/pieces/rules/identifiers';
import { Parcel } from './parcel';

/** The importer's own number, and the number for the value-added tax. */
export interface Codes {
  mainTaxCode: string;
  anotherTaxCode: string;
}

/** As customs write it: in the European Union without anything but letters and digits. */
export const tidyCode = (code: string, parcel: Parcel): string =>
  parcel.isUnderEoriRules ? plainCode(code) : fullToHalf(code).trim();

/** The numbers that the address brings along. */
export function codesOf({ countryId, cPFCode, anotherCPFCode, shortCode }: CustomerAddress): Codes {
  const mainTaxCode = countryId === SAUDI_ARABIA ? shortCode : cPFCode;
  return { mainTaxCode: mainTaxCode ?? '', anotherTaxCode: anotherCPFCode ?? '' };
}

export function hasCodes(address: CustomerAddress, { mainTaxCode, anotherTaxCode }: Codes): boolean {
  const codes = codesOf(address);
  return codes.mainTaxCode === mainTaxCode && codes.anotherTaxCode === anotherTaxCode;
}

/** The address with these numbers, for the next order. */
export function withCodes(address: CustomerAddress, { mainTaxCode, anotherTaxCode }: Codes): CustomerAddress {
  const main = address.countryId === SAUDI_ARABIA ? { shortCode: mainTaxCode } : { cPFCode: mainTaxCode };
  return { ...address, ...main, anotherCPFCode: anotherTaxCode };
}
