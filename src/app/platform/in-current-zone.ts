import type {} from 'zone.js';

/** Makes a callback run in the current zone. The phone calls it outside of Angular, where the screen wouldn't update. */
export function inCurrentZone<T extends (...args: never[]) => unknown>(callback: T): T {
  return Zone.current.wrap(callback, 'phone');
}
