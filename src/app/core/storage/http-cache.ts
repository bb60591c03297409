import { Injectable } from '@angular/core';
import { keyValueStore } from '../../platform/key-value-store';
import { secureStore } from '../../platform/secure-store';

/** Clears what the app remembers on the phone, when the customer signs out in the side menu. */
@Injectable({ providedIn: 'root' })
export class HttpCache {
  /** Every key of the phone's store, the login token too; the small local store stays. */
  async clearAll(): Promise<void> {
    await Promise.all([keyValueStore.clear(), secureStore.clear()]);
    console.log('Cache cleared successfully');
  }
}
