import type {} from 'zone.js';

/**
 * Wraps a callback so that it runs in the current zone. The phone calls it outside of Angular's zone, where the screen wouldn't
 * update.
 */
export function inCurrentZone<T extends (...args: never[]) => unknown>(callback: T): T {
  return Zone.current.wrap(callback, 'phone');
}
