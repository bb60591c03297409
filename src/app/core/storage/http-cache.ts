import { Injectable } from '@angular/core';
import { keyValueStore } from '../../platform/key-value-store';
import { secureStore } from '../../platform/secure-store';

@Injectable({ providedIn: 'root' })
export class HttpCache {
  /** Removes all stored keys and the login token. Entries of the local store stay. */
  async clearAll(): Promise<void> {
    await Promise.all([keyValueStore.clear(), secureStore.clear()]);
    console.log('Cache cleared successfully');
  }
}
