import { AllKindsOfId } from '../../core/records/all-kinds-of-id';
import { ShippingMethod } from '../../core/records/shipping';
import { ClientInfo } from '../../core/session/client-info';
import { Parcel } from './customs/parcel';
import { ShippingMethodNeedInfo } from './need-info';

/** Test data of an order: goods for 100 US dollars, with one euro per dollar. */
export function sampleOrderData(
  countryId: number,
  more: Partial<ShippingMethodNeedInfo> = {},
  address: ShippingMethodNeedInfo['address'] = {},
): ShippingMethodNeedInfo {
  const totalPrice = { count: 2, product: 120, needPayProductAmount: 100, eurRate: 1, audRate: 1.5, chfRate: 0.9 };
  return {
    address: { id: 7, countryId, ...address },
    currency: ClientInfo.instance.defaultCurrency,
    shippingMethodList: [],
    invoice: { type: 'EORI', anotherTaxType: 'VAT' },
    gstStatus: false,
    // 24 Germany, 31 Spain, 44 Ireland, 50 Italy, 87 Romania; 1 DHL, 2 UPS, 3 FedEx
    allKindsOfId: new AllKindsOfId({
      euCountry: [24, 31, 44, 50, 87],
      euCountryId: [24, 31, 44, 50, 87],
      fourHeavenlyKings: [1, 2, 3],
      upsFamily: [2],
      upsDirect: [2],
      fedexFamily: [3],
      euDutyRequiredCountryId: [44],
      euDutyOptionalCountryId: [50],
      norwayArr: [1],
    }),
    under140TipIds: [],
    totalPrice,
    minFreightRebateMap: {},
    productAmount: 100,
    productAmountRate: 100,
    togetherFreight: true,
    hasLimitProduct: 0,
    ...more,
  };
}

export const sampleMethod = (deliveryId: number, more: Partial<ShippingMethod> = {}): ShippingMethod => ({
  deliveryId,
  shippingId: deliveryId,
  deliveryName: `Method ${deliveryId}`,
  fee: 10,
  feeUsd: 10,
  weight: 500,
  status: {},
  clue: {},
  ...more,
});

/** Test data of a parcel: goods of this value in US dollars, declared in full. */
export const sampleParcel = (
  countryId: number,
  method: ShippingMethod,
  productAmount = 100,
  more: Partial<ShippingMethodNeedInfo> = {},
  address = {},
): Parcel =>
  new Parcel(
    sampleOrderData(countryId, { productAmount, productAmountRate: productAmount, ...more }, address),
    method,
    100,
  );
