import type {} from 'zone.js';

/**
 * A phone calls back from outside of the zone that Angular watches, and the screen would not follow. Here the callback
 * runs where it was handed over.
 */
export function inCurrentZone<T extends (...args: never[]) => unknown>(callback: T): T {
  return Zone.current.wrap(callback, 'phone');
}
