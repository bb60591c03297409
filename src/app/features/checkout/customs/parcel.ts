import { CANARY_ISLANDS, OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { UsdAmount } from '../../../core/money/amount-types';
import { AllKindsOfId } from '../../../core/records/all-kinds-of-id';
import { ShippingMethod } from '../../../core/records/shipping';
import { CommonUtils } from '../../../core/util/common-utils';
import { ShippingMethodNeedInfo } from '../need-info';

/** Lists of shipping methods in `AllKindsOfId`. */
type Carrier = 'fourHeavenlyKings' | 'fedexFamily' | 'upsFamily' | 'upsDirect' | 'norwayArr';

/** Whether a comma-separated list contains the id. */
export const includesId = (ids: string | null | undefined, id: number): boolean => `,${ids ?? ''},`.includes(`,${id},`);

/** The order as customs see it: destination, shipping method and declared value. */
export class Parcel {
  constructor(
    readonly orderData: ShippingMethodNeedInfo,
    readonly method: ShippingMethod,
    /** In percent of the price of the goods. */
    private readonly declaredPercent: number,
  ) {}

  goesTo(...countryIds: number[]): boolean {
    return countryIds.includes(this.orderData.address.countryId ?? 0);
  }

  /** Whether the destination is in this list of `AllKindsOfId`. */
  isIn(list: 'euCountry' | 'euCountryId' | 'euDutyOptionalCountryId' | 'euDutyRequiredCountryId'): boolean {
    return this.goesTo(...this.ids[list]);
  }

  isCarriedBy(...carriers: Carrier[]): boolean {
    return carriers.some((carrier) => this.ids[carrier].includes(this.method.deliveryId));
  }

  usesMethod(...deliveryIds: number[]): boolean {
    return deliveryIds.includes(this.method.deliveryId);
  }

  /** Whether the customer's own forwarder collects the parcel. */
  get isPickedUp(): boolean {
    return this.method.deliveryId === OWN_FORWARDER || this.method.shippingId === OWN_FORWARDER;
  }

  /** Whether one of the big express carriers delivers the parcel. */
  get isExpress(): boolean {
    return this.isCarriedBy('fourHeavenlyKings');
  }

  /** Whether the shop pays customs duty. */
  get isFreeDuty(): boolean {
    return !!this.method.status.freeDuty;
  }

  get isForCompany(): boolean {
    return CommonUtils.isNotBlank(this.orderData.address.companyName);
  }

  /** Whether customs identify the importer by an EORI number: under EU rules, and for express to the Canary Islands. */
  get isUnderEoriRules(): boolean {
    return this.isIn('euCountryId') || (this.goesTo(CANARY_ISLANDS) && this.isExpress);
  }

  get isEoriRequiredByMethod(): boolean {
    const methods = this.orderData.taxSetting?.delivery;
    // "-1" means all methods
    return methods === '-1' || includesId(methods, this.method.deliveryId);
  }

  get declaredUsd(): UsdAmount {
    return (this.orderData.productAmount * this.declaredPercent) / 100;
  }

  get declaredEur(): number {
    return this.declaredUsd * (this.orderData.totalPrice.eurRate ?? 0);
  }

  private get ids(): AllKindsOfId {
    return this.orderData.allKindsOfId;
  }
}
