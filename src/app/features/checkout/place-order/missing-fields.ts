import { CustomerAddress } from '../../../core/records/address';
import { CommonUtils } from '../../../core/util/common-utils';
import { ABN_MISSING_TEXT, ENTITY_MISSING_TEXT, validateAbn } from '../../address/shared/rules/abn';
import { AddressRole } from '../checkout-addresses.service';
import { Parcel } from '../customs/parcel';

const REQUIRED_FIELDS: [key: keyof CustomerAddress, fieldId: string][] = [
  ['firstName', 'firstNameInput'],
  ['lastName', 'lastNameInput'],
  ['phone', 'phoneInput'],
  ['street1', 'street1Input'],
  ['countryId', 'countryDiv'],
  ['state', 'stateInput'],
  ['city', 'cityInput'],
  ['zip', 'zipCodeInput'],
];

const findBlankField = (address: CustomerAddress): string | undefined =>
  REQUIRED_FIELDS.find(([key]) => CommonUtils.isBlank(String(address[key] ?? '')))?.[1];

/** Returns the first required field that is blank in the shipping or billing address, if any. */
export function findMissingField(
  address: CustomerAddress,
  billAddress: CustomerAddress | undefined,
): { role: AddressRole; field: string } | undefined {
  const field = findBlankField(address);
  if (field) return { role: 'address', field };
  const billField = billAddress && billAddress.id !== address.id ? findBlankField(billAddress) : undefined;
  return billField ? { role: 'billAddress', field: billField } : undefined;
}

/**
 * Returns the missing or wrong field of an Australian business, if any, with the error message. A business needs both a
 * number and a name to pay no tax on goods. Other customers need neither.
 */
export function findMissingBusinessField({
  orderData,
  isFreeDuty,
  isPickedUp,
}: Parcel): { field: string; message: string } | undefined {
  if (!orderData.gstStatus || isFreeDuty || isPickedUp) return undefined;
  const abn = orderData.address.cPFCode?.trim();
  const name = orderData.address.anotherCPFCode?.trim();
  if (abn && !name) return { field: 'anotherCPFCode', message: ENTITY_MISSING_TEXT };
  const message = abn ? validateAbn(abn) : name ? ABN_MISSING_TEXT : undefined;
  return message ? { field: 'cPFCode', message } : undefined;
}
