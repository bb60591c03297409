import { FreightActivity } from '../../../core/records/shipping';

/** Returns kilograms with two decimals at most. */
const toWeightInKg = (grams: number | null | undefined): string =>
  grams == null ? '' : String(Number((grams / 1000).toFixed(2)));

/** Returns the minimum kilograms for sea and railway freight, such as "2/1.5", or "2" if both are equal or one is missing. */
export function getFreightWeightText(offer: FreightActivity): string {
  const sea = offer.containSeaFreight ? toWeightInKg(offer.seaFreightMinWeight) : '';
  const railway = offer.containRailwayFreight ? toWeightInKg(offer.railwayFreightMinWeight) : '';
  return [...new Set([sea, railway])].filter((text) => text).join('/');
}
