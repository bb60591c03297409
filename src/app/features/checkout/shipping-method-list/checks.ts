import { AUSTRALIA_POST, OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { CommonUtils } from '../../../core/util/common-utils';
import type { FieldCheck } from '../../../shared/form/form-page';
import { ShippingChoice } from '../shipping-choice.service';

export const FREE_FOR_COMPANIES =
  'If you like to take the order by Free Shipping, please kindly provide your company name. If you are a private buyer, please choose other shipping methods than Free Shipping.';
const EXPRESS_FOR_COMPANIES =
  'If you like to take the order by DHL/FedEx/UPS/TNT, please kindly provide your company name. If you are a private buyer, please choose other shipping methods than DHL/FedEx/UPS/TNT.';
const COMPANY_FOR_US_CUSTOMS =
  'According to the latest US Customs regulations，customers must offer company name if the custom declared value exceed 2500USD';

/**
 * Returns the checks for the visible fields of the shipping method and the customs declaration. Empty until a method is
 * chosen. The field is "" if only another method helps.
 */
export function checksOf(choice: ShippingChoice): FieldCheck[] {
  const { invoiceInfo, taxCodeFields, checkedShippingMethod: method, parcel } = choice;
  if (!method || !parcel) return [];
  const { companyName, agentEmail, goodsValue } = invoiceInfo;
  const hasNoCompany = CommonUtils.isBlank(companyName);
  const email = method.deliveryId === OWN_FORWARDER ? agentEmail.trim() : '';
  const limit = parcel.usesMethod(AUSTRALIA_POST) ? method.defaultInvoice?.limitPrice : undefined;
  return [
    [
      'companyName',
      choice.needsCompanyForMethod && hasNoCompany,
      method.status.freeShipping ? FREE_FOR_COMPANIES : EXPRESS_FOR_COMPANIES,
    ],
    ['agentEmail', !!email && !CommonUtils.isEmail(email), 'Please enter a correct email address.'],
    ...taxCodeFields.map(({ key, errorText }): FieldCheck => [key, !!errorText, errorText ?? '']),
    [
      // if the shop pays the duty, the customer can't declare less
      parcel.isFreeDuty ? '' : 'goodsValue',
      !!limit && goodsValue >= limit,
      'Please Note: AUPOST accepts goods which are declared under 1000AUD only.',
    ],
    ['companyName', choice.needsCompanyForCustoms && hasNoCompany, COMPANY_FOR_US_CUSTOMS],
  ];
}
