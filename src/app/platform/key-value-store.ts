import { Preferences } from '@capacitor/preferences';
import { createTaskQueue } from './task-queue';

const queue = createTaskQueue();

/**
 * What the app remembers on the phone. Values come back as they were stored, and operations complete in the order of
 * the calls, so that nobody needs to wait for a write.
 */
export const keyValueStore = {
  get<T>(key: string): Promise<T | undefined> {
    return queue(async () => read<T>((await Preferences.get({ key }).catch(() => undefined))?.value));
  },

  set(key: string, value: unknown): Promise<void> {
    return queue(() => Preferences.set({ key, value: JSON.stringify(value ?? null) }));
  },

  remove(key: string): Promise<void> {
    return queue(() => Preferences.remove({ key }));
  },

  /** Removes the keys of this moment that match; one that is written later stays. */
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

/** A value that can't be read, or that this app did not write, counts as absent. */
function read<T>(json?: string | null): T | undefined {
  try {
    return JSON.parse(json ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}
