import { ClientInfo } from '../../../core/session/client-info';

const TITLES = { items: 'Package {0} Items', tracking: 'Package {0} Tracking' };
/** Russian has them in its own form, whatever the dictionary says. */
const IN_RUSSIAN = { items: 'Товары Упаковки №', tracking: 'Отслеживание Упаковки №' };

/** Head of one of several parcels. */
export const parcelTitle = (of: keyof typeof TITLES, number: number): string =>
  ClientInfo.instance.lang === 'ru' ? IN_RUSSIAN[of] + number : TITLES[of].zvtranslate(String(number));
