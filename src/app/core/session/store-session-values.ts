import { Currency } from '../records/session';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';

/** From now on, and at the next start: the first prices show before the shop has said anything. */
export function setAndStoreCurrency(storage: StorageService, currency: Currency): void {
  ClientInfo.instance.currency = currency;
  storage.setCurrency(currency);
}

/** Owner of a visitor's cart, now and at the next start. */
export function setAndStoreVisitorId(storage: StorageService, id: number): void {
  ClientInfo.instance.cookieCustomerId = id;
  storage.setCookieCustomerId(id);
}
