import { Currency } from '../records/session';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';

/** The next start shows prices in the stored currency before the server responds. */
export function setAndStoreCurrency(storage: StorageService, currency: Currency): void {
  ClientInfo.instance.currency = { ...currency, sign: currency.sign ?? '' };
  storage.setCurrency(currency);
}

export function setAndStoreVisitorId(storage: StorageService, id: number): void {
  ClientInfo.instance.cookieCustomerId = id;
  storage.setCookieCustomerId(id);
}
