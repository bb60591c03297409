import { SecureStoragePlugin } from 'capacitor-secure-storage-plugin';
import { keyValueStore } from './key-value-store';
import { createTaskQueue } from './task-queue';

const queue = createTaskQueue();
/** The plugin throws an error if the key doesn't exist. */
const ignoreMissing = () => undefined;

/**
 * Stores secrets encrypted. A secret is ignored without its marker, an entry with the same key in the key-value store: iOS
 * keeps secrets when the app is deleted, and a new installation must not find the last customer signed in.
 */
export const secureStore = {
  async get(key: string): Promise<string | undefined> {
    const secret = queue(() => SecureStoragePlugin.get({ key }).catch(ignoreMissing));
    return (await keyValueStore.get(key)) ? (await secret)?.value : undefined;
  },

  async set(key: string, value: string): Promise<void> {
    await Promise.all([keyValueStore.set(key, true), queue(() => SecureStoragePlugin.set({ key, value }))]);
  },

  /** Removes a secret and its marker in the key-value store. */
  async remove(key: string): Promise<void> {
    await Promise.all([
      keyValueStore.remove(key),
      queue(() => SecureStoragePlugin.remove({ key }).catch(ignoreMissing)),
    ]);
  },

  /** Removes all secrets. Their markers remain: also clear the key-value store. */
  async clear(): Promise<void> {
    await queue(() => SecureStoragePlugin.clear());
  },
};
