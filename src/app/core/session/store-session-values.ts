import { Currency } from '../records/session';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';

/** The next start shows prices in the stored currency before the server responds. */
export function setAndStoreCurrency(storage: StorageService, currency: Currency): void {
  ClientInfo.instance.currency = { ...currency, sign: currency.sign ?? '' };
  storage.setCurrency(currency);
}

/** Ignores the id of the signed-in customer, which some servers send: the next person on the phone must not get their cart. */
export function setAndStoreVisitorId(storage: StorageService, id: number): void {
  if (id === ClientInfo.instance.customerId) return;
  ClientInfo.instance.cookieCustomerId = id;
  storage.setCookieCustomerId(id);
}
