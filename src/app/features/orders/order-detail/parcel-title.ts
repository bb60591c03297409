import { ClientInfo } from '../../../core/session/client-info';

const TITLES = { items: 'Package {0} Items', tracking: 'Package {0} Tracking' };
/** Russian titles, to which the number is appended. */
const RUSSIAN_TITLES = { items: 'Товары Упаковки №', tracking: 'Отслеживание Упаковки №' };

export const parcelTitle = (content: keyof typeof TITLES, number: number): string =>
  ClientInfo.instance.lang === 'ru' ? RUSSIAN_TITLES[content] + number : TITLES[content].zvtranslate(String(number));
