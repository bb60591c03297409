import { Preferences } from '@capacitor/preferences';
import { createTaskQueue } from './task-queue';

const queue = createTaskQueue();

/** Stores JSON values on the phone. Operations run in the order of the calls, so writes need not be awaited. */
export const keyValueStore = {
  get<T>(key: string): Promise<T | undefined> {
    return queue(async () => parse<T>((await Preferences.get({ key }).catch(() => undefined))?.value));
  },

  set(key: string, value: unknown): Promise<void> {
    return queue(() => Preferences.set({ key, value: JSON.stringify(value ?? null) }));
  },

  remove(key: string): Promise<void> {
    return queue(() => Preferences.remove({ key }));
  },

  /** Removes the matching keys from the phone's storage, except those that are written after this call. */
  removeMatching(matches: (key: string) => boolean): Promise<void> {
    return queue(async () => {
      const { keys } = await Preferences.keys();
      for (const key of keys.filter(matches)) await Preferences.remove({ key });
    });
  },

  clear(): Promise<void> {
    return queue(() => Preferences.clear());
  },
};

/** Returns the parsed value, or undefined for null and for invalid JSON. */
function parse<T>(json?: string | null): T | undefined {
  try {
    return JSON.parse(json ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}
