import { Injectable } from '@angular/core';
import { keyValueStore } from '../../platform/key-value-store';
import { secureStore } from '../../platform/secure-store';

@Injectable({ providedIn: 'root' })
export class HttpCache {
  /** Removes the login token and all values in `keyValueStore`. Values in `localStore` stay. */
  async clearAll(): Promise<void> {
    await Promise.all([keyValueStore.clear(), secureStore.clear()]);
    console.log('Cache cleared successfully');
  }
}
