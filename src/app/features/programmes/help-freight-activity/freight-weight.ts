import { FreightActivity } from '../../../core/records/shipping';

/** Grams as kilograms, with two decimals at most. */
const toWeightInKg = (grams: number | null | undefined): string =>
  grams == null ? '' : String(Number((grams / 1000).toFixed(2)));

/** The least weight for the ship and for the train, of those that the offer is for. Once when it is the same. */
export function getFreightWeightText(offer: FreightActivity): string {
  const sea = offer.containSeaFreight ? toWeightInKg(offer.seaFreightMinWeight) : '';
  const railway = offer.containRailwayFreight ? toWeightInKg(offer.railwayFreightMinWeight) : '';
  return [...new Set([sea, railway])].filter((text) => text).join('/');
}
