import type { AllKindsOfId } from '../../src/app/core/records/all-kinds-of-id';
import { euCountryIds, ICELAND } from '../regions/countries';

/** A shipping method with its price. Customs rules refer to its id. */
export interface DeliveryMethod {
  id: number;
  name: string;
  /** Number of working days, such as "3-5". */
  days: string;
  /** Price in US dollars for the first 500 grams. */
  firstFee: number;
  /** Price in US dollars for each further 500 grams. */
  nextFee: number;
  /** Ids of the countries that it serves. All if absent. */
  countryIds?: number[];
  /** Smallest weight of a parcel. If missing goods are removed from an order, it may become too light. */
  minGrams?: number;
  maxGrams?: number;
  /** Weight that is charged at least, in grams. */
  minChargedGrams?: number;
  isExpress?: boolean;
  /** Whether the shop pays import duties. */
  freeDuty?: boolean;
  /** Whether it accepts magnets and glue. */
  takesRestrictedGoods?: boolean;
}

const [AUSTRALIA, BRITAIN, RUSSIA, SAUDI_ARABIA, AMERICA] = [6, 35, 88, 89, 103];

export const DHL = 1;
export const UPS = 2;
export const FEDEX = 3;
export const TNT = 5;
export const AIR_MAIL = 6;
export const PICK_UP = 17;
export const CONTAINER = 26;
export const AUSTRALIA_POST = 30;
export const EU_LINE = 106;
export const TAX_PAID_LINE = 429;

export const methods: DeliveryMethod[] = [
  { id: DHL, name: 'DHL', days: '3-5', firstFee: 12.8, nextFee: 3.4, isExpress: true },
  { id: UPS, name: 'UPS', days: '4-7', firstFee: 14.95, nextFee: 3.1, isExpress: true },
  { id: FEDEX, name: 'FedEx', days: '4-6', firstFee: 15.6, nextFee: 2.9, isExpress: true },
  {
    id: TNT,
    name: 'TNT',
    days: '5-8',
    firstFee: 13.9,
    nextFee: 3.6,
    isExpress: true,
    countryIds: [...euCountryIds, BRITAIN],
  },
  {
    id: EU_LINE,
    name: 'EU Special Line',
    days: '8-12',
    firstFee: 7.2,
    nextFee: 2.2,
    countryIds: euCountryIds,
    takesRestrictedGoods: true,
  },
  {
    id: 212,
    name: 'EU Duty Paid Line',
    days: '9-14',
    firstFee: 9.9,
    nextFee: 2.8,
    countryIds: euCountryIds,
    freeDuty: true,
  },
  {
    id: 301,
    name: 'US Special Line',
    days: '8-14',
    firstFee: 6.9,
    nextFee: 2.3,
    countryIds: [AMERICA],
    takesRestrictedGoods: true,
  },
  {
    id: 433,
    name: 'US Air Freight',
    days: '10-15',
    firstFee: 3.4,
    nextFee: 1.9,
    countryIds: [AMERICA],
    minChargedGrams: 5000,
  },
  { id: AUSTRALIA_POST, name: 'AUPOST', days: '10-15', firstFee: 7.4, nextFee: 2.6, countryIds: [AUSTRALIA] },
  {
    id: 108,
    name: 'Russia Special Line',
    days: '18-30',
    firstFee: 6.2,
    nextFee: 2.4,
    countryIds: [RUSSIA],
    takesRestrictedGoods: true,
  },
  { id: TAX_PAID_LINE, name: 'Saudi Line', days: '8-12', firstFee: 9.2, nextFee: 2.9, countryIds: [SAUDI_ARABIA] },
  {
    id: CONTAINER,
    name: 'Container Service',
    days: '35-45',
    firstFee: 2.9,
    nextFee: 0.8,
    countryIds: [BRITAIN],
    minGrams: 2000,
    takesRestrictedGoods: true,
  },
  {
    id: AIR_MAIL,
    name: 'Registered Air Mail',
    days: '15-25',
    firstFee: 6.45,
    nextFee: 2.1,
    maxGrams: 2000,
    takesRestrictedGoods: true,
  },
  { id: PICK_UP, name: 'Pick up goods myself', days: '1-2', firstFee: 0, nextFee: 0, takesRestrictedGoods: true },
];

/** Countries with a surcharge. */
const FAR_COUNTRY_IDS = [4, 13, 19, 107, 164];
const zoneFactor = (country: number) => (FAR_COUNTRY_IDS.includes(country) ? 1.4 : 1);

/** Returns the shipping methods for a country, and for a weight if it is given. */
export const methodsTo = (country: number, grams?: number): DeliveryMethod[] =>
  country === ICELAND
    ? []
    : methods.filter(({ countryIds, minGrams = 0, maxGrams = Infinity }) => {
        const isFit = grams === undefined || (grams >= minGrams && grams <= maxGrams);
        return isFit && (countryIds?.includes(country) ?? true);
      });

/** Returns the price in US dollars before any discount. */
export function costOf(
  { firstFee, nextFee, minChargedGrams = 0 }: DeliveryMethod,
  country: number,
  grams: number,
): number {
  const steps = Math.max(0, Math.ceil(Math.max(grams, minChargedGrams) / 500) - 1);
  return Math.round(100 * zoneFactor(country) * (firstFee + steps * nextFee)) / 100;
}

const expressIds = methods.filter(({ isExpress }) => isExpress).map(({ id }) => id);
const SMALL_EU_COUNTRIES = [5, 29, 32, 42, 44, 61, 62, 63, 74, 92, 93, 152];

/** Groups of countries and shipping methods for the app's customs rules. */
export const kindsOfId: AllKindsOfId = {
  euCountry: euCountryIds,
  euCountryId: euCountryIds,
  fourHeavenlyKings: expressIds,
  fedexFamily: [FEDEX],
  upsFamily: [UPS],
  tntFamily: [TNT],
  upsDirect: [UPS],
  euDutyRequiredCountryId: SMALL_EU_COUNTRIES,
  euDutyOptionalCountryId: euCountryIds.filter((id) => ![...SMALL_EU_COUNTRIES, 24, 31, 34, 87].includes(id)),
  norwayArr: [DHL, UPS, FEDEX],
  romaniaArr: expressIds,
};
