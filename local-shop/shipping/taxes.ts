import { round } from '../../src/app/core/money/round';
import type { UsaTariffSetting, VatSetting } from '../../src/app/core/records/checkout';
import { euCountryIds } from '../regions/countries';
import { AIR_MAIL, DHL, FEDEX, PICK_UP, TAX_PAID_LINE, UPS } from './methods';

/** Exchange rates: units of the currency for one US dollar. */
export const unitsPerUsd = { aud: 1.53, eur: 0.92, chf: 0.9, gbp: 0.79, nok: 10.6 };

const AUSTRALIA = 6;
const BRITAIN = 35;
const NORWAY = 75;
const AMERICA = 103;

/** VAT rates by country, in percent. Other EU countries: 20. */
const EU_VAT_PERCENT: Record<number, number> = { 24: 19, 31: 21, 44: 23, 50: 22, 74: 21, 82: 23, 90: 25, 62: 17 };

/** Returns the rules for collecting VAT, or undefined if the shop collects none. */
export function vatSetting(country: number): VatSetting | undefined {
  if (country === BRITAIN)
    return { feePercent: 0.2, rate: unitsPerUsd.gbp, lowerThanAmount: 135, taxCodeAvoidVat: true };
  if (country === NORWAY) {
    return {
      feePercent: 0.25,
      rate: unitsPerUsd.nok,
      lowerThanAmount: 3000,
      taxAvoidVatDeliveryIds: `${DHL},${UPS},${FEDEX}`,
    };
  }
  if (!euCountryIds.includes(country)) return undefined;
  return { feePercent: (EU_VAT_PERCENT[country] ?? 20) / 100, rate: unitsPerUsd.eur, lowerThanAmount: 150 };
}

const US_SMALL_PACKAGE = { rate: 0.1, fee: 0.5, methods: [301, AIR_MAIL] };

export const usTariff: UsaTariffSetting = {
  usTariff: true,
  uSTariffShippingId: [DHL, UPS, FEDEX].join(),
  openSmallPackageDuty: true,
  smallPackageDutyRate: US_SMALL_PACKAGE.rate,
  smallPackageDutyFee: US_SMALL_PACKAGE.fee,
  smallPackageDutyShippingIds: US_SMALL_PACKAGE.methods.join(),
  usTariffCommentsCond: 1,
  uSTariffCommentsMoney: 800,
  uSTariffDuty: 7.5,
  uSTariffMPF: 0.3464,
  uSTariffMPFMin: 32.71,
  uSTariffMPFMax: 634.62,
  uSTariffDB: 2,
  uSTariffHsItems: 3,
  uSTariffAndDHL: String(DHL),
  uSTariffAndDHLQuantity: 5,
  uSTariffAndDHLMoney: 2,
  uSTariffOthers: 0,
};

/** The data of an order that determines its taxes. Amounts are in US dollars. */
export interface TaxableOrder {
  country: number;
  method: number;
  freeDuty: boolean;
  goods: number;
  coupon: number;
  freight: number;
  /** The values declared to customs. */
  declaredGoods: number;
  declaredFreight: number;
  hasCode: boolean;
  hasVatNumber: boolean;
}

/** Rounds with the app's own function, so that both get the same result. */
const cents = (usd: number) => round(usd, 2);

/** Calculates the taxes that the shop collects. Doesn't rely on amounts from the app. */
export function taxesOn(order: TaxableOrder): { vat: number; gst: number; duty: number } {
  const { country, method, declaredGoods } = order;
  if (order.freeDuty || method === PICK_UP) return { vat: 0, gst: 0, duty: 0 };
  const isDutiable = country === AMERICA && US_SMALL_PACKAGE.methods.includes(method);
  const isGst = country === AUSTRALIA && !order.hasCode && Math.round(order.goods * unitsPerUsd.aud) < 1000;
  return {
    vat: method === TAX_PAID_LINE ? cents(declaredGoods * 0.15) : vatOf(order),
    gst: isGst ? Math.max(0, cents(0.1 * (order.goods + order.freight - order.coupon))) : 0,
    duty: isDutiable ? cents(declaredGoods * US_SMALL_PACKAGE.rate + US_SMALL_PACKAGE.fee) : 0,
  };
}

function vatOf({ country, method, declaredGoods, declaredFreight, hasCode, hasVatNumber }: TaxableOrder): number {
  const setting = vatSetting(country);
  if (!setting || cents(declaredGoods * setting.rate) > setting.lowerThanAmount) return 0;
  if (country === BRITAIN && hasCode) return 0;
  if (country === NORWAY && hasVatNumber && [DHL, UPS, FEDEX].includes(method)) return 0;
  return cents((declaredGoods + declaredFreight) * setting.feePercent);
}
