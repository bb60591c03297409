import { CANARY_ISLANDS, OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { UsdAmount } from '../../../core/money/amount-types';
import { AllKindsOfId } from '../../../core/records/all-kinds-of-id';
import { ShippingMethod } from '../../../core/records/shipping';
import { CommonUtils } from '../../../core/util/common-utils';
import { ShippingMethodNeedInfo } from '../need-info';

/** Lists of shipping methods that the shop keeps. */
type Carrier = 'fourHeavenlyKings' | 'fedexFamily' | 'upsFamily' | 'upsDirect' | 'norwayArr';

/** Whether a list of ids with commas between them has this one. */
export const includesId = (ids: string | null | undefined, id: number): boolean => `,${ids ?? ''},`.includes(`,${id},`);

/** The order as customs see it: where it goes, who brings it, and what it is said to be worth. */
export class Parcel {
  constructor(
    readonly need: ShippingMethodNeedInfo,
    readonly method: ShippingMethod,
    /** The part of the goods' price that is declared. */
    private readonly declaredPercent: number,
  ) {}

  goesTo(...countries: number[]): boolean {
    return countries.includes(this.need.address.countryId ?? 0);
  }

  /** One of the countries in a list of the shop. */
  isIn(list: 'euCountry' | 'euCountryId' | 'euDutyOptionalCountryId' | 'euDutyRequiredCountryId'): boolean {
    return this.goesTo(...this.ids[list]);
  }

  isCarriedBy(...carriers: Carrier[]): boolean {
    return carriers.some((carrier) => this.ids[carrier].includes(this.method.deliveryId));
  }

  usesMethod(...methods: number[]): boolean {
    return methods.includes(this.method.deliveryId);
  }

  get isPickedUp(): boolean {
    return this.method.deliveryId === OWN_FORWARDER || this.method.shippingId === OWN_FORWARDER;
  }

  /** With one of the big express carriers. */
  get isExpress(): boolean {
    return this.isCarriedBy('fourHeavenlyKings');
  }

  /** The shop pays customs. */
  get isFreeDuty(): boolean {
    return !!this.method.status.freeDuty;
  }

  get isForCompany(): boolean {
    return CommonUtils.isNotBlank(this.need.address.companyName);
  }

  /** Customs there know importers by their EORI number. On the Canary Islands only the express carriers ask for it. */
  get isUnderEoriRules(): boolean {
    return this.isIn('euCountryId') || (this.goesTo(CANARY_ISLANDS) && this.isExpress);
  }

  /** The carrier takes nothing without an EORI number. */
  get needsEoriByCarrier(): boolean {
    const methods = this.need.taxSetting?.delivery;
    return methods === '-1' || includesId(methods, this.method.deliveryId);
  }

  get declaredUsd(): UsdAmount {
    return (this.need.productAmount * this.declaredPercent) / 100;
  }

  get declaredEur(): number {
    return this.declaredUsd * (this.need.totalPrice.eurRate ?? 0);
  }

  private get ids(): AllKindsOfId {
    return this.need.allKindsOfId;
  }
}
