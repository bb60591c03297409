import { Injectable } from '@angular/core';
import { keyValueStore } from '../../platform/key-value-store';
import { secureStore } from '../../platform/secure-store';

/** Clears the storage of the app, when the customer signs out in the side menu. */
@Injectable({ providedIn: 'root' })
export class HttpCache {
  /** Removes all keys and the login token. Entries of the local store stay. */
  async clearAll(): Promise<void> {
    await Promise.all([keyValueStore.clear(), secureStore.clear()]);
    console.log('Cache cleared successfully');
  }
}
