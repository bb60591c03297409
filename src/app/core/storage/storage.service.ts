import { Injectable } from '@angular/core';
import { keyValueStore } from '../../platform/key-value-store';
import { localStore } from '../../platform/local-store';
import { secureStore } from '../../platform/secure-store';
import { Currency, Customer } from '../records/session';
import { ClientInfo } from '../session/client-info';

/** The login token is only stored encrypted. */
const LOGIN_KEY = 'loginInfo';
const MINUTE_MS = 60_000;

interface ExpiringEntry {
  data: unknown;
  /** Time of writing, in milliseconds. */
  time: number;
  /** Lifetime in milliseconds. */
  expire: number;
}

/** Returns a function that reads a value. Its promise resolves to undefined if there is none. */
const getter =
  <T>(key: string) =>
  (): Promise<T | undefined> =>
    keyValueStore.get(key);

/** Returns a function that stores a value in the background. */
const setter =
  <T>(key: string) =>
  (value: T): void =>
    logWriteError(keyValueStore.set(key, value));

/**
 * Stores values that must survive a restart. Reads return the new value right after a write. Values in `localStore` are read
 * synchronously, and no sign-out removes them.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  set(key: string, value: unknown): void {
    logWriteError(key === LOGIN_KEY ? secureStore.set(key, String(value)) : keyValueStore.set(key, value));
  }

  remove(key: string): void {
    logWriteError((key === LOGIN_KEY ? secureStore : keyValueStore).remove(key));
  }

  setLoginInfo(token: string): void {
    this.set(LOGIN_KEY, token);
  }

  getLoginInfo(): Promise<string | undefined> {
    return secureStore.get(LOGIN_KEY);
  }

  /** Id of the visitor. */
  readonly setCookieCustomerId = setter<number>('cookieCustomerId');
  readonly getCookieCustomerId = getter<number>('cookieCustomerId');

  /** Stores the fields of the signed-in customer that the next start needs before the server responds. */
  setCustomer({ id, firstName, lastName, email, rating }: Customer): void {
    this.setCustomerId(id);
    this.set('customer', { id, firstName, lastName, email, rating });
  }
  readonly getCustomer = getter<Customer>('customer');

  /** Id of the customer who signed in last. Most sign-outs keep it. */
  readonly setCustomerId = setter<number>('customer_id');
  readonly getCustomerId = getter<number>('customer_id');

  /** E-mail of the last customer who signed in. */
  readonly setEmail = setter<string>('email');
  readonly getEmail = getter<string>('email');

  /** E-mail of the first account registered on this phone. */
  readonly setRegisterInfo = setter<string>('registerInfo');
  readonly getRegisterInfo = getter<string>('registerInfo');

  readonly setLang = setter<string>('lang');
  readonly getLang = getter<string>('lang');

  setCurrency(currency: Currency): void {
    this.setCurrencyId(currency.id);
    this.set('currency', currency);
  }
  readonly getCurrency = getter<Currency>('currency');

  readonly setCurrencyId = setter<number>('currencyId');
  readonly getCurrencyId = getter<number>('currencyId');

  /** See `ClientInfo.listMode`. */
  readonly setListMode = setter<number>('listMode');
  readonly getListMode = getter<number>('listMode');

  /** Searched keywords, the newest first. */
  readonly setSearchHistory = setter<string[]>('searchHistory');
  readonly getSearchHistory = getter<string[]>('searchHistory');

  /** "1" if the customer must not be asked to rate the app again. */
  readonly setAppRate = setter<string>('appRate');
  readonly getAppRate = getter<string>('appRate');

  /** Marks that a customer has signed in on this phone. */
  setFirstLoginApp(): void {
    this.set('firstLoginApp', true);
  }

  /**
   * Whether a customer has signed in on this phone since the last sign-out in the side menu. Undefined before the first
   * sign-in. The opposite of what the name says.
   */
  readonly isFirstLoginApp = getter<boolean>('firstLoginApp');

  /** Marks that the customer has seen the daily offer of this day. */
  setFirstShow(day: string | number, customerId: number | null): void {
    this.set(`firstShow-${day}-${customerId}`, true);
  }

  /** Whether the customer has seen the daily offer of this day. */
  getFirstShow(day: string | number, customerId: number | null): Promise<boolean | undefined> {
    return keyValueStore.get(`firstShow-${day}-${customerId}`);
  }

  /** Removes all keys that begin with the prefix and end with the suffix. */
  clearKeysBetween(prefix: string, suffix: string | number): void {
    logWriteError(keyValueStore.removeMatching((key) => key.startsWith(prefix) && key.endsWith(String(suffix))));
  }

  /** Whether the app has never been started on this phone. */
  isFirstOpenApp(): boolean {
    return localStore.get('firstOpen') === null;
  }

  setFirstOpenApp(): void {
    localStore.set('firstOpen', '1');
  }

  /** Stores a value for `lifetime` milliseconds. Does nothing if that is 1 or less. */
  setCanExpireLocal(key: string, data: unknown, lifetime: number): void {
    if (!(lifetime > 1)) return;
    const entry: ExpiringEntry = { data, time: Date.now(), expire: lifetime };
    localStore.set(key, JSON.stringify(entry));
  }

  /** Returns the stored value. If it has expired, removes it and returns undefined. */
  getCanExpireLocal<T>(key: string): T | undefined {
    const entry = parseLocal<ExpiringEntry>(localStore.get(key));
    if (!entry) return undefined;
    // after the phone's clock was set back, a new entry seems to come from the future
    const age = Math.abs(Date.now() - entry.time);
    if (age <= entry.expire) return entry.data as T;
    localStore.remove(key);
    return undefined;
  }

  setAllCategories(categories: unknown): void {
    this.setCanExpireLocal(`allCategories_${ClientInfo.instance.lang}`, categories, 20 * MINUTE_MS);
  }

  getAllCategories<T>(): T | undefined {
    return this.getCanExpireLocal(`allCategories_${ClientInfo.instance.lang}`);
  }

  setRootCategories(categories: unknown): void {
    this.setCanExpireLocal(`rootCategories_${ClientInfo.instance.lang}`, categories, 60 * MINUTE_MS);
  }

  getRootCategories<T>(): T | undefined {
    return this.getCanExpireLocal(`rootCategories_${ClientInfo.instance.lang}`);
  }

  /** Not used yet. */
  setDiyProduct(projects: unknown): void {
    this.setCanExpireLocal('diyProject', projects, 20 * MINUTE_MS);
  }
}

/** Only logs errors: no caller waits for a write, and the app works with a full or broken store. */
function logWriteError(write: Promise<void>): void {
  write.catch((error) => console.warn('The phone has not stored it:', error));
}

/** Returns the parsed JSON, or undefined if it is missing or invalid. */
function parseLocal<T>(json: string | null): T | undefined {
  try {
    return JSON.parse(json || 'null') ?? undefined;
  } catch (error) {
    console.warn('data parsing failed:', error);
    return undefined;
  }
}
