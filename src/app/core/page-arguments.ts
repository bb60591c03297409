import { Injectable } from '@angular/core';

/** More than the pages of a long way through the shop, few enough to forget what nobody fetched. */
const MAX_STORED_ARGUMENTS = 20;

/**
 * Hands live things (records, lists, callbacks) to the next page: they wait here under a key, and the key travels in the
 * query, through the login guard too. A page that was opened by its address alone finds nothing.
 */
@Injectable({ providedIn: 'root' })
export class PageArguments {
  private readonly things = new Map<string, unknown>();
  /** An address from an earlier run must not find a thing of this one. */
  private readonly run = Date.now().toString(36);
  private given = 0;

  /** Keeps the thing and answers its key. */
  store(thing: unknown): string {
    const key = `${this.run}-${++this.given}`;
    this.things.set(key, thing);
    if (this.things.size > MAX_STORED_ARGUMENTS) this.things.delete(this.things.keys().next().value!);
    return key;
  }

  /** The thing stays, so that the page finds it again when it is made anew. */
  find<T>(key: string | null | undefined): T | undefined {
    return this.things.get(key ?? '') as T | undefined;
  }
}
