import type { CustomerAddress } from '../../src/app/core/records/address';

/** Places that the shop knows by how their postal codes begin. Of all others it believes what the customer says. */
const PLACES: [countryId: number, zip: string, city: string, state: string][] = [
  [34, '6900', 'Lyon', 'Rhône'],
  [44, 'T12', 'Cork', 'Co. Cork'],
  [103, '5540', 'Minneapolis', 'Minnesota'],
  [103, '972', 'Portland', 'Oregon'],
];

type Place = Pick<CustomerAddress, 'countryId' | 'city' | 'state' | 'zip'>;

const isSameText = (one = '', other = '') => one.trim().toLowerCase() === other.toLowerCase();

/** Whether state and city can have this postal code. */
export function matchesZip({ countryId, city, state, zip = '' }: Place): boolean {
  return PLACES.filter(([country]) => country === countryId).every(([, begin, knownCity, knownState]) =>
    zip.toUpperCase().startsWith(begin)
      ? isSameText(state, knownState)
      : !isSameText(city, knownCity) || !isSameText(state, knownState),
  );
}

/** The name of the town as the post writes it, when the customer wrote it in another way. */
export function correctedCity({ countryId, city, zip = '' }: Place): string | undefined {
  const place = PLACES.find(([country, begin]) => country === countryId && zip.toUpperCase().startsWith(begin));
  return place && place[2] !== city?.trim() ? place[2] : undefined;
}

/** A postal code of the town that the address names, if the shop knows the town. */
export function zipFor({ countryId, city, state }: Place): string | undefined {
  const place = PLACES.find(([country, , known, knownState]) => {
    return country === countryId && isSameText(city, known) && isSameText(state, knownState);
  });
  return place?.[1].padEnd(5, '1');
}
