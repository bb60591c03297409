/** The web view's `localStorage`, which is kept after a sign-out. Errors, for example if it is full, are only logged. */
export const localStore = {
  get: (key: string): string | null => tryOrLog(() => localStorage.getItem(key)) ?? null,
  set: (key: string, text: string): void => tryOrLog(() => localStorage.setItem(key, text)),
  remove: (key: string): void => tryOrLog(() => localStorage.removeItem(key)),
};

function tryOrLog<T>(operation: () => T): T | undefined {
  try {
    return operation();
  } catch (error) {
    console.warn('The local store fails:', error);
    return undefined;
  }
}
