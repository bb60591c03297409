import type { AddressTaxes } from '../../src/app/core/records/checkout';
import type { Currency } from '../../src/app/core/records/session';
import type { FreightActivity, FreightRebate, ShippingMethod } from '../../src/app/core/records/shipping';
import type { Address } from '../accounts';
import type { CartOwner } from '../call';
import type { Bill } from '../cart';
import { isHeavy, isRestricted } from '../cart';
import { displayAmount } from '../catalogue';
import { dateIn } from '../dates';
import { isNewcomer } from '../programmes/newcomers';
import {
  isDiscountEarned,
  rebateRecord,
  type ShippingDiscount,
  shippingDiscountsTo,
} from '../programmes/shipping-discounts';
import { countryName, euCountryIds } from '../regions/countries';
import { translate } from '../translations';
import { vipDiscount } from '../vip';
import { AUSTRALIA_POST, CONTAINER, costOf, type DeliveryMethod, methodsTo, PICK_UP } from './methods';
import { unitsPerUsd } from './taxes';

/** A shipping method for a certain order. Amounts are in US dollars. */
export interface ShippingOption {
  method: DeliveryMethod;
  isFree: boolean;
  discount?: ShippingDiscount;
  feeBeforeDiscount: number;
  /** General discount in percent. */
  rebate: number;
  /** Extra discount for VIP customers, in percent. */
  vipRebate: number;
  /** Fee after discounts. */
  fee: number;
  /** Part of the fee for weight above the limit of free shipping. */
  overWeightFee: number;
  /** Part of the fee for heavy products, which have no discount. */
  undiscountedFee: number;
  remoteFee: number;
  /** Whether the method is not available because the address is a PO box. */
  isPoBox: boolean;
}

const REMOTE_AREA_FEE_USD = 4.1;

const cents = (usd: number) => Math.round(usd * 100) / 100;

/** Whether the address is in Alaska or Hawaii. */
const isRemote = ({ countryId, zip = '' }: Address) => countryId === 103 && /^(99[5-9]|96[78])/.test(zip);
const isPoBox = ({ street1 = '', street2 = '' }: Address) => /p\.?\s*o\.?\s*box/i.test(`${street1} ${street2}`);

/** Returns the shipping options for these goods and this address, in the order of the methods' list. */
export function shippingOptionsFor(bill: Bill, address: Address, owner: CartOwner): ShippingOption[] {
  const hasRestricted = bill.lines.some(({ product }) => isRestricted(product));
  const possible = methodsTo(address.countryId!, bill.weight).filter(
    ({ takesRestrictedGoods }) => takesRestrictedGoods || !hasRestricted,
  );
  const heavy = bill.lines.filter(({ product }) => isHeavy(product));
  const heavyGrams = heavy.reduce((grams, { line, product }) => grams + line.qty * product.weight, 0);
  const goods = bill.goods - heavy.reduce((usd, { sum }) => usd + sum, 0);
  const earned = shippingDiscountsTo(address.countryId!, isNewcomer(owner))
    .filter((offer) => isDiscountEarned(offer, { goods, packages: bill.packages }))
    .sort((one, other) => other.rebate - one.rebate);
  const freeShipping = earned.find(({ rebate }) => rebate === 1);
  const reduced = earned.find(({ rebate }) => rebate < 1);
  const freeMethod = freeShipping && cheapest(possible, address, bill.weight);
  const vipRebate = vipDiscount(owner.customer);

  return possible.map((method) => {
    const feeBeforeDiscount = costOf(method, address.countryId!, bill.weight);
    const undiscountedFee = cents((feeBeforeDiscount * heavyGrams) / (bill.weight || 1));
    const remoteFee = method.isExpress && isRemote(address) ? REMOTE_AREA_FEE_USD : 0;
    const common = {
      method,
      feeBeforeDiscount,
      undiscountedFee,
      remoteFee,
      isPoBox: !!method.isExpress && isPoBox(address),
    };
    if (method === freeMethod) {
      const within = costOf(method, address.countryId!, Math.min(bill.weight, 1000 * freeShipping!.freeKilograms!));
      const overWeightFee = cents((Math.max(0, feeBeforeDiscount - within) * (100 - vipRebate)) / 100);
      const costs = { rebate: 0, vipRebate: 0, undiscountedFee: 0, overWeightFee, fee: overWeightFee };
      return { ...common, ...costs, isFree: true, discount: freeShipping };
    }
    const discount = method.id === PICK_UP ? undefined : reduced;
    const rebate = Math.round(100 * (discount?.rebate ?? 0));
    const off = rebate + vipRebate;
    const fee = cents(((feeBeforeDiscount - undiscountedFee + remoteFee) * (100 - off)) / 100 + undiscountedFee);
    return { ...common, isFree: false, discount, rebate, vipRebate, overWeightFee: 0, fee };
  });
}

/** Whether the method can be used for free shipping. */
const isStandardMethod = ({ id, isExpress, freeDuty, minChargedGrams }: DeliveryMethod) =>
  !isExpress && !freeDuty && !minChargedGrams && id !== PICK_UP && id !== CONTAINER;

/** Returns the cheapest standard method. It is the one with free shipping. */
function cheapest(possible: DeliveryMethod[], { countryId }: Address, grams: number): DeliveryMethod | undefined {
  return possible
    .filter(isStandardMethod)
    .sort((one, other) => costOf(one, countryId!, grams) - costOf(other, countryId!, grams))[0];
}

/** Returns the values declared to customs by default, and their limits. */
function defaultDeclaration(
  { method, fee }: ShippingOption,
  goods: number,
  { countryId }: Address,
  show: (usd: number) => number,
) {
  return {
    goodsValue: show(goods),
    goodsValuePercent: 100,
    shippingValue: show(fee),
    shippingValuePercent: 100,
    // these countries also tax the shipping fee
    includeShippingFee: countryId === 35 || countryId === 75,
    minPrice: show(goods * 0.2),
    limitPrice: method.id === AUSTRALIA_POST ? show(1000 / unitsPerUsd.aud) : undefined,
    noCustomizable: method.id === CONTAINER,
  };
}

export function methodRecord(
  offer: ShippingOption,
  { goods, weight }: Bill,
  address: Address,
  currency: Currency,
  lang: string,
): ShippingMethod {
  const { method, fee, feeBeforeDiscount, overWeightFee, undiscountedFee, remoteFee, isFree } = offer;
  const show = (usd: number) => displayAmount(usd, currency);
  return {
    deliveryId: method.id,
    shippingId: method.id,
    deliveryName: translate(isFree ? 'Free Shipping' : method.name, lang),
    workingDays: method.days,
    fee: show(fee),
    feeOld: feeBeforeDiscount > fee ? show(feeBeforeDiscount) : undefined,
    feeUsd: fee,
    overWeightFee: show(overWeightFee),
    shippingCostFee: show(undiscountedFee),
    rebate: offer.rebate,
    vipRebate: offer.vipRebate,
    remoteFee: show(remoteFee),
    weight,
    status: {
      poBoxDisabled: offer.isPoBox,
      freeDuty: !!method.freeDuty,
      freeShipping: isFree,
      remoteArea: remoteFee > 0,
    },
    clue:
      method.id === CONTAINER
        ? {
            orderCutoffDate: dateIn(6),
            countryName: countryName(address.countryId, lang),
            estimateDispatchDate: dateIn(9),
            estimateArrivalDate: dateIn(48),
          }
        : {},
    defaultInvoice: defaultDeclaration(offer, goods, address, show),
  };
}

export const rebateRecordOf = ({ method, discount }: ShippingOption, lang: string): FreightRebate | undefined =>
  discount && rebateRecord(discount, translate(method.name, lang));

/**
 * Returns the shipping discounts for a country and the methods that they apply to.
 * @param isFirstOrder whether the customer has no order yet
 */
export function freightActivitiesFor(country: number, isFirstOrder: boolean, lang: string): FreightActivity[] {
  const methods = methodsTo(country).filter(({ id }) => id !== PICK_UP);
  const offers = shippingDiscountsTo(country, isFirstOrder);
  const byPackages = offers.filter(({ minPackages }) => minPackages);
  return offers
    .filter((offer) => !offer.minPackages || offer === byPackages[0])
    .map((offer) => {
      const isFree = offer.rebate === 1;
      const names = (isFree ? methods.filter(isStandardMethod) : methods).map(({ name }) => translate(name, lang));
      return {
        newCustomers: !!offer.onlyFirstOrder,
        selectCustomers: false,
        batchWholeOffPromote: !!offer.minPackages,
        wholeOffPromote: !offer.minPackages && !offer.minGoodsUsd,
        sameBatchActivities: offer.minPackages
          ? byPackages.map(({ rebate, minPackages }) => ({ reBate: rebate, miniBatch: minPackages! }))
          : [],
        freightRebate: rebateRecord(offer, names.join(', ')),
        showShippingNames: names.join('\n'),
        containSeaFreight: !isFree && methods.some(({ id }) => id === CONTAINER),
        containRailwayFreight: false,
        seaFreightMinWeight: methods.find(({ id }) => id === CONTAINER)?.minGrams,
      };
    });
}

/** Returns the kinds of tax numbers that customs require. */
export function taxKinds(country: number): AddressTaxes {
  const [BRITAIN, INDONESIA] = [35, 43];
  if (country === INDONESIA) return { type: 'NPWP', anotherTaxType: 'VAT' };
  const isEori = country === BRITAIN || euCountryIds.includes(country);
  return { type: isEori ? 'EORI' : 'None', anotherTaxType: 'VAT' };
}
