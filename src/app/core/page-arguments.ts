import { Injectable } from '@angular/core';

/** Enough for all pages of a long visit. */
const MAX_STORED_ARGUMENTS = 20;

/**
 * Passes values that can't be in a URL (records, lists, callbacks) to the next page, which gets their key as a query
 * parameter. A page that was opened by its URL alone finds nothing.
 */
@Injectable({ providedIn: 'root' })
export class PageArguments {
  private readonly values = new Map<string, unknown>();
  /** Part of the keys, so that a URL from before a restart doesn't find a wrong value. */
  private readonly startId = Date.now().toString(36);
  private lastNumber = 0;

  /** Keeps a value in memory and returns its key. Removes the oldest value if there are too many. */
  store(value: unknown): string {
    const key = `${this.startId}-${++this.lastNumber}`;
    this.values.set(key, value);
    if (this.values.size > MAX_STORED_ARGUMENTS) this.values.delete(this.values.keys().next().value!);
    return key;
  }

  /** The value stays stored, in case the page is created again. */
  find<T>(key: string | null | undefined): T | undefined {
    return this.values.get(key ?? '') as T | undefined;
  }
}
