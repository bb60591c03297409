const TITLES = { items: 'Package {0} Items', tracking: 'Package {0} Tracking' };

/** Head of one of several parcels. */
export const parcelTitle = (of: keyof typeof TITLES, number: number): string => TITLES[of].zvtranslate(String(number));
