import { AUSTRALIA_POST, PICK_UP } from '../../../core/places';
import { CommonUtils } from '../../../core/util/common-utils';
import type { Check } from '../../../shared/form/form-page';
import { ShippingChoice } from '../shipping-choice.service';

export const FREE_FOR_COMPANIES =
  'If you like to take the order by Free Shipping, please kindly provide your company name. If you are a private buyer, please choose other shipping methods than Free Shipping.';
const FOR_COMPANIES =
  'If you like to take the order by DHL/FedEx/UPS/TNT, please kindly provide your company name. If you are a private buyer, please choose other shipping methods than DHL/FedEx/UPS/TNT.';
const FOR_US_CUSTOMS =
  'According to the latest US Customs regulations，customers must offer company name if the custom declared value exceed 2500USD';

/** What can be wrong in the fields of the shipping method and its papers: nothing that has no field in sight. */
export function checksOf(choice: ShippingChoice): Check[] {
  const { invoiceInfo, wantedCodes, checkedShippingMethod: method, parcel } = choice;
  if (!method || !parcel) return [];
  const { companyName, agentEmail, goodsValue } = invoiceInfo;
  const hasNoCompany = CommonUtils.isBlank(companyName);
  const mail = method.deliveryId === PICK_UP ? agentEmail.trim() : '';
  const limit = parcel.isSentWith(AUSTRALIA_POST) && !parcel.isFreeDuty ? method.defaultInvoice?.limitPrice : undefined;
  return [
    [
      'companyName',
      choice.needsCompanyForMethod && hasNoCompany,
      method.status.freeShipping ? FREE_FOR_COMPANIES : FOR_COMPANIES,
    ],
    ['agentEmail', !!mail && !CommonUtils.isEmail(mail), 'Please enter a correct email address.'],
    ...wantedCodes.map(({ key, mistake }): Check => [key, !!mistake, mistake ?? '']),
    [
      'goodsValue',
      !!limit && goodsValue >= limit,
      'Please Note: AUPOST accepts goods which are declared under 1000AUD only.',
    ],
    ['companyName', choice.needsCompanyForCustoms && hasNoCompany, FOR_US_CUSTOMS],
  ];
}
