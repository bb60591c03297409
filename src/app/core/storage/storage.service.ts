import { Injectable } from '@angular/core';
import { keyValueStore } from '../../platform/key-value-store';
import { localStore } from '../../platform/local-store';
import { secureStore } from '../../platform/secure-store';
import { Currency, Customer } from '../records/session';
import { CurrencyAndLanguage } from '../records/start';
import { ClientInfo } from '../session/client-info';

/** The login token opens the customer's account: it lies in the phone's safe, never in the clear. */
const SECRET = 'loginInfo';
const MINUTE_MS = 60_000;

/** What an expiring entry of the local store holds. */
interface ExpiringEntry {
  data: unknown;
  /** Moment of writing and lifetime, milliseconds. */
  time: number;
  expire: number;
}

type PendingLocale = CurrencyAndLanguage & { customerId: number };

/**
 * What survives a restart, by name. A write needs no waiting: whoever reads later sees it. The first-open flag and the
 * expiring entries lie in the web view's small local store, which answers at once and outlives every sign-out.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  set(key: string, value: unknown): void {
    kept(key === SECRET ? secureStore.set(key, String(value)) : keyValueStore.set(key, value));
  }

  /** A sign-out removes "loginInfo" with it. */
  remove(key: string): void {
    kept((key === SECRET ? secureStore : keyValueStore).remove(key));
  }

  setLoginInfo(token: string): void {
    this.set(SECRET, token);
  }

  getLoginInfo(): Promise<string | undefined> {
    return secureStore.get(SECRET);
  }

  setCookieCustomerId(id: number): void {
    this.set('cookieCustomerId', id);
  }

  getCookieCustomerId(): Promise<number | undefined> {
    return keyValueStore.get('cookieCustomerId');
  }

  /** The last customer who signed in, with what prices and a greeting need: the next start waits for no answer. */
  setCustomer({ id, firstName, lastName, email, rating }: Customer): void {
    this.setCustomerId(id);
    this.set('customer', { id, firstName, lastName, email, rating });
  }

  getCustomer(): Promise<Customer | undefined> {
    return keyValueStore.get('customer');
  }

  setCustomerId(id: number): void {
    this.set('customer_id', id);
  }

  /** It stays when the customer signs out. */
  getCustomerId(): Promise<number | undefined> {
    return keyValueStore.get('customer_id');
  }

  /** E-mail of the last customer who signed in. */
  setEmail(email: string): void {
    this.set('email', email);
  }

  getEmail(): Promise<string | undefined> {
    return keyValueStore.get('email');
  }

  /** E-mail of the first account that was registered on this phone. */
  setRegisterInfo(email: string): void {
    this.set('registerInfo', email);
  }

  getRegisterInfo(): Promise<string | undefined> {
    return keyValueStore.get('registerInfo');
  }

  setLang(lang: string): void {
    this.set('lang', lang);
  }

  getLang(): Promise<string | undefined> {
    return keyValueStore.get('lang');
  }

  setCurrency(currency: Currency): void {
    this.setCurrencyId(currency.id);
    this.set('currency', currency);
  }

  setCurrencyId(id: number): void {
    this.set('currencyId', id);
  }

  getCurrencyId(): Promise<number | undefined> {
    return keyValueStore.get('currencyId');
  }

  /** With all that prices need: the next start shows some before the shop has said what it knows of the customer. */
  getCurrency(): Promise<Currency | undefined> {
    return keyValueStore.get('currency');
  }

  /** What a customer has chosen and their account doesn't know yet. In the small local store, where it outlives a sign-out. */
  setPendingLocale(choice: PendingLocale): void {
    localStore.set('untoldChoice', JSON.stringify(choice));
  }

  getPendingLocale(customerId: number): PendingLocale | undefined {
    const choice = parseLocal<PendingLocale>(localStore.get('untoldChoice'));
    return choice?.customerId === customerId ? choice : undefined;
  }

  removePendingLocale(): void {
    localStore.remove('untoldChoice');
  }

  /** Layout of product lists; absent means 1. */
  setListMode(mode: number): void {
    this.set('listMode', mode);
  }

  getListMode(): Promise<number | undefined> {
    return keyValueStore.get('listMode');
  }

  /** Keywords, newest first. */
  setSearchHistory(keywords: string[]): void {
    this.set('searchHistory', keywords);
  }

  getSearchHistory(): Promise<string[] | undefined> {
    return keyValueStore.get('searchHistory');
  }

  /** "1" once the customer needs no more asking to rate the app. */
  setAppRate(rate: string): void {
    this.set('appRate', rate);
  }

  getAppRate(): Promise<string | undefined> {
    return keyValueStore.get('appRate');
  }

  /** Somebody has signed in on this phone before. */
  setFirstLoginApp(): void {
    this.set('firstLoginApp', true);
  }

  isFirstLoginApp(): Promise<boolean | undefined> {
    return keyValueStore.get('firstLoginApp');
  }

  /** The customer has seen the daily offer of that day. */
  setFirstShow(nowTime: string | number, customerId: number | null): void {
    this.set(`firstShow-${nowTime}-${customerId}`, true);
  }

  getFirstShow(nowTime: string | number, customerId: number | null): Promise<boolean | undefined> {
    return keyValueStore.get(`firstShow-${nowTime}-${customerId}`);
  }

  /** Removes every key that begins with the prefix and ends with the suffix. */
  clearKeysBetween(prefix: string, suffix: string | number): void {
    kept(keyValueStore.removeMatching((key) => key.startsWith(prefix) && key.endsWith(String(suffix))));
  }

  isFirstOpenApp(): boolean {
    return localStore.get('firstOpen') === null;
  }

  setFirstOpenApp(): void {
    localStore.set('firstOpen', '1');
  }

  /** Keeps any JSON value for `lifetime` milliseconds. */
  setCanExpireLocal(key: string, data: unknown, lifetime: number): void {
    if (!(lifetime > 1)) return;
    const entry: ExpiringEntry = { data, time: Date.now(), expire: lifetime };
    localStore.set(key, JSON.stringify(entry));
  }

  getCanExpireLocal<T>(key: string): T | undefined {
    const entry = parseLocal<ExpiringEntry>(localStore.get(key));
    if (!entry) return undefined;
    const age = Date.now() - entry.time;
    // one from the future was written before the phone's clock went back
    if (age >= 0 && age <= entry.expire) return entry.data as T;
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

  setDiyProduct(projects: unknown): void {
    this.setCanExpireLocal('diyProject', projects, 20 * MINUTE_MS);
  }
}

/** Nobody waits for a write, and a full or broken store stops nobody. */
function kept(write: Promise<void>): void {
  write.catch((error) => console.warn('The phone has not stored it:', error));
}

function parseLocal<T>(json: string | null): T | undefined {
  try {
    return JSON.parse(json || 'null') ?? undefined;
  } catch (error) {
    console.warn('data parsing failed:', error);
    return undefined;
  }
}
