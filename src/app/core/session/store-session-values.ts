import { Currency } from '../records/session';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';

/** Sets the currency and stores it, so that the next start can show prices before the server responds. */
export function setAndStoreCurrency(storage: StorageService, currency: Currency): void {
  ClientInfo.instance.currency = currency;
  storage.setCurrency(currency);
}

/** Sets the id of the visitor, and stores it for the next start. */
export function setAndStoreVisitorId(storage: StorageService, id: number): void {
  ClientInfo.instance.cookieCustomerId = id;
  storage.setCookieCustomerId(id);
}
