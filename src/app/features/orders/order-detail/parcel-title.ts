import { ClientInfo } from '../../../core/session/client-info';

const TITLES = { items: 'Package {0} Items', tracking: 'Package {0} Tracking' };
/** Titles in Russian, to which the number is appended. Those in the dictionary have another form. */
const RUSSIAN_TITLES = { items: 'Товары Упаковки №', tracking: 'Отслеживание Упаковки №' };

/** Returns the heading above the items or the tracking of one parcel. */
export const parcelTitle = (content: keyof typeof TITLES, number: number): string =>
  ClientInfo.instance.lang === 'ru' ? RUSSIAN_TITLES[content] + number : TITLES[content].zvtranslate(String(number));
