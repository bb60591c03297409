/** Whether the phone knows that it has no network at all. */
export function isOffline(): boolean {
  return !navigator.onLine;
}
