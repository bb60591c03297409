import { TaxType } from '../../../core/records/checkout';
import { OrderShippingInfo } from '../../../core/records/order';
import { CommonUtils } from '../../../core/util/common-utils';

const LABELS: Record<number, string> = {
  [TaxType.VAT]: 'VAT Code',
  [TaxType.EORI]: 'EORI No.',
  [TaxType.FISCAL]: 'Fiscal Code',
  [TaxType.ID_CART]: 'ID Card No.',
  [TaxType.ABN]: 'Australian Business Numbers',
  [TaxType.CCIC]: 'CCIC No.',
  32: 'RFC No.',
  33: 'CAPS ID',
  34: 'Short Address Code',
};
/** Type of `anotherTaxCode` if it is a name, not a number. */
const ENTITY_NAME_TAX_TYPE = 31;

/** Returns the tax numbers for customs with their labels. The second one may be the name of a company. */
export function taxNumbers(info: OrderShippingInfo): { label: string; code: string }[] {
  const { taxType = 0, taxCode, anotherTaxType, anotherTaxCode } = info;
  const numbers = [];
  if (CommonUtils.isNotBlank(taxCode)) numbers.push({ label: LABELS[taxType] ?? 'VAT Code', code: taxCode });
  // with a CCIC number the second number is redundant
  if (CommonUtils.isNotBlank(anotherTaxCode) && taxType !== TaxType.CCIC) {
    numbers.push({ label: anotherTaxType === ENTITY_NAME_TAX_TYPE ? 'Entity Name' : 'VAT Code', code: anotherTaxCode });
  }
  return numbers;
}
