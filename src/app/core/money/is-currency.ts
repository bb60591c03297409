import { Currency } from '../records/session';

/** What the shop or the phone's store names as a currency may lack what prices need. */
export function isCurrency(given: Partial<Currency> | null | undefined): given is Currency {
  return !!given?.id && !!given.sign && given.rate! > 0 && given.scale! >= 0;
}
