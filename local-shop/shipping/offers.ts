import type { AddressTaxes } from '../../src/app/core/records/checkout';
import type { Currency } from '../../src/app/core/records/session';
import type { FreightRebate, ShippingMethod } from '../../src/app/core/records/shipping';
import type { Bill, Owner } from '../cart';
import { activityOf, isHeavy, isRestricted } from '../cart';
import { displayAmount } from '../catalogue';
import { dateIn } from '../dates';
import { countryName, euCountryIds } from '../regions/countries';
import type { Address } from '../state';
import { AUSTRALIA_POST, CONTAINER, costOf, type Method, methodsTo, PICK_UP } from './methods';
import { rates } from './taxes';

/** A method as an order can have it. Amounts are in US dollars. */
export interface Offer {
  method: Method;
  isFree: boolean;
  before: number;
  /** Percent off. */
  rebate: number;
  vipRebate: number;
  fee: number;
  /** Contained in the fee. */
  overWeight: number;
  noDiscount: number;
  remote: number;
  isPoBox: boolean;
}

const FREE_UP_TO = 2000;
const VIP_REBATE = 20;
const REMOTE_FEE = 4.1;

const cents = (usd: number) => Math.round(usd * 100) / 100;

/** Alaska and Hawaii. */
const isRemote = ({ countryId, zip = '' }: Address) => countryId === 103 && /^(99[5-9]|96[78])/.test(zip);
const isPoBox = ({ street1 = '', street2 = '' }: Address) => /p\.?\s*o\.?\s*box/i.test(`${street1} ${street2}`);

/** The ways in which these goods can go there, cheapest last among the fast ones first. */
export function offersFor(bill: Bill, address: Address, { customer }: Owner): Offer[] {
  const hasRestricted = bill.lines.some(({ product }) => isRestricted(product));
  const possible = methodsTo(address.countryId!, bill.weight).filter(({ takesAll }) => takesAll || !hasRestricted);
  const heavy = bill.lines.filter(({ product }) => isHeavy(product));
  const heavyGrams = heavy.reduce((grams, { line, product }) => grams + line.qty * product.weight, 0);
  const discounted = bill.goods - heavy.reduce((usd, { sum }) => usd + sum, 0);
  const reached = activityOf(bill.packages, discounted).selectedRebate;
  const vipRebate = reached && customer?.batchDiscount === 100 ? VIP_REBATE : 0;
  const free = reached?.rebate === 1 ? cheapest(possible, address, bill.weight) : undefined;

  return possible.map((method) => {
    const before = costOf(method, address.countryId!, bill.weight);
    const noDiscount = cents((before * heavyGrams) / (bill.weight || 1));
    const remote = method.isExpress && isRemote(address) ? REMOTE_FEE : 0;
    const common = { method, before, noDiscount, remote, isPoBox: !!method.isExpress && isPoBox(address) };
    if (method === free) {
      const overWeight = cents(
        Math.max(0, before - costOf(method, address.countryId!, Math.min(bill.weight, FREE_UP_TO))),
      );
      return { ...common, isFree: true, rebate: 0, vipRebate: 0, noDiscount: 0, overWeight, fee: overWeight };
    }
    const rebate = reached && method.id !== PICK_UP ? 30 : 0;
    const off = rebate && rebate + vipRebate;
    const fee = cents(((before - noDiscount + remote) * (100 - off)) / 100 + noDiscount);
    return { ...common, isFree: false, rebate, vipRebate: rebate && vipRebate, overWeight: 0, fee };
  });
}

/** The slow but not the slowest way is the one that is free. */
function cheapest(possible: Method[], { countryId }: Address, grams: number): Method | undefined {
  const usual = possible.filter(
    ({ id, isExpress, freeDuty, least }) => !isExpress && !freeDuty && !least && id !== PICK_UP && id !== CONTAINER,
  );
  return usual.sort((one, other) => costOf(one, countryId!, grams) - costOf(other, countryId!, grams))[0];
}

/** What an order declares to customs unless the customer says otherwise, and the least and most that it may. */
function declaration({ method, fee }: Offer, goods: number, { countryId }: Address, show: (usd: number) => number) {
  return {
    goodsValue: show(goods),
    goodsValuePercent: 100,
    shippingValue: show(fee),
    shippingValuePercent: 100,
    // there the tax is on the way, too
    includeShippingFee: countryId === 35 || countryId === 75,
    minPrice: show(goods * 0.2),
    limitPrice: method.id === AUSTRALIA_POST ? show(1000 / rates.aud) : undefined,
    noCustomizable: method.id === CONTAINER,
  };
}

/** The offer as the app gets to see it. */
export function methodRecord(
  offer: Offer,
  { goods, weight }: Bill,
  address: Address,
  currency: Currency,
  lang: string,
): ShippingMethod {
  const { method, fee, before, overWeight, noDiscount, remote, isFree } = offer;
  const show = (usd: number) => displayAmount(usd, currency);
  return {
    deliveryId: method.id,
    shippingId: method.id,
    deliveryName: isFree ? 'Free Shipping' : method.name,
    workingDays: method.days,
    fee: show(fee),
    feeOld: before > fee ? show(before) : undefined,
    feeUsd: fee,
    overWeightFee: show(overWeight),
    shippingCostFee: show(noDiscount),
    rebate: offer.rebate,
    vipRebate: offer.vipRebate,
    remoteFee: show(remote),
    weight,
    status: {
      poBoxDisabled: offer.isPoBox,
      freeDuty: !!method.freeDuty,
      freeShipping: isFree,
      remoteArea: remote > 0,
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
    defaultInvoice: declaration(offer, goods, address, show),
  };
}

/** The discount behind an offer, as the app explains it. */
export function rebateOf({ method, isFree, rebate }: Offer): FreightRebate | undefined {
  const validity = { startDate: dateIn(-10), endDate: dateIn(50), shippingNames: method.name };
  if (isFree) return { id: 92, reBate: 1, weightLimite: FREE_UP_TO / 1000, miniMum: 100, ...validity };
  return rebate ? { id: 91, reBate: rebate / 100, miniMum: 50, ...validity } : undefined;
}

/** What customs want to know there. */
export function taxKinds(country: number): AddressTaxes {
  const [BRITAIN, INDONESIA] = [35, 43];
  if (country === INDONESIA) return { type: 'NPWP', anotherTaxType: 'VAT' };
  const isEori = country === BRITAIN || euCountryIds.includes(country);
  return { type: isEori ? 'EORI' : 'None', anotherTaxType: 'VAT' };
}
