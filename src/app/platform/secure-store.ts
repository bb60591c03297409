import { SecureStoragePlugin } from 'capacitor-secure-storage-plugin';
import { keyValueStore } from './key-value-store';
import { createTaskQueue } from './task-queue';

const queue = createTaskQueue();
/** The plugin fails for a key that is not there. */
const none = () => undefined;

/**
 * Secrets, in the phone's own safe. Each has a mark of the same name in the key-value store and counts as gone without
 * it: an iPhone keeps its safe when the app is deleted, and a new install must not find the last owner signed in.
 */
export const secureStore = {
  async get(key: string): Promise<string | undefined> {
    const secret = queue(() => SecureStoragePlugin.get({ key }).catch(none));
    return (await keyValueStore.get(key)) ? (await secret)?.value : undefined;
  },

  async set(key: string, value: string): Promise<void> {
    await Promise.all([keyValueStore.set(key, true), queue(() => SecureStoragePlugin.set({ key, value }))]);
  },

  async remove(key: string): Promise<void> {
    await Promise.all([keyValueStore.remove(key), queue(() => SecureStoragePlugin.remove({ key }).catch(none))]);
  },

  /** The marks go with the key-value store. */
  async clear(): Promise<void> {
    await queue(() => SecureStoragePlugin.clear());
  },
};
