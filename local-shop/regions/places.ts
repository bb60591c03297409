import type { CustomerAddress } from '../../src/app/core/records/address';

/** Known cities by the start of their postal codes. Other places are not checked. */
const PLACES: [countryId: number, zip: string, city: string, state: string][] = [
  [34, '6900', 'Lyon', 'Rhône'],
  [44, 'T12', 'Cork', 'Co. Cork'],
  [103, '5540', 'Minneapolis', 'Minnesota'],
  [103, '972', 'Portland', 'Oregon'],
];

type Place = Pick<CustomerAddress, 'countryId' | 'city' | 'state' | 'zip'>;

const isSameText = (one = '', other = '') => one.trim().toLowerCase() === other.toLowerCase();

/** Whether the postal code matches city and state. Unknown places always match. */
export function matchesZip({ countryId, city, state, zip = '' }: Place): boolean {
  return PLACES.filter(([country]) => country === countryId).every(([, begin, knownCity, knownState]) =>
    zip.toUpperCase().startsWith(begin)
      ? isSameText(state, knownState)
      : !isSameText(city, knownCity) || !isSameText(state, knownState),
  );
}

/** Returns the correct name of the city if the customer wrote it differently. */
export function correctedCity({ countryId, city, zip = '' }: Place): string | undefined {
  const place = PLACES.find(([country, begin]) => country === countryId && zip.toUpperCase().startsWith(begin));
  return place && place[2] !== city?.trim() ? place[2] : undefined;
}

/** Returns a postal code of the city, if it is known. */
export function zipFor({ countryId, city, state }: Place): string | undefined {
  const place = PLACES.find(([country, , known, knownState]) => {
    return country === countryId && isSameText(city, known) && isSameText(state, knownState);
  });
  return place?.[1].padEnd(5, '1');
}
