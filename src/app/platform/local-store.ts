/**
 * The web view's small store of texts, which answers at once and outlives every sign-out. A full or broken one forgets, but
 * stops nobody.
 */
export const localStore = {
  get: (key: string): string | null => tried(() => localStorage.getItem(key)) ?? null,
  set: (key: string, text: string): void => tried(() => localStorage.setItem(key, text)),
  remove: (key: string): void => tried(() => localStorage.removeItem(key)),
};

function tried<T>(operation: () => T): T | undefined {
  try {
    return operation();
  } catch (error) {
    console.warn('The local store fails:', error);
    return undefined;
  }
}
