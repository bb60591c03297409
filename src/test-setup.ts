import { afterEach, vi } from 'vitest';

// Imports no modules of the app: on Windows, it would get its own copies of them. What needs them is in test-providers.ts.

// the first test of a file also waits for the imports, which takes a while on a busy machine
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 });

// Zone.js only prints unhandled rejections, and the tests would pass. A rejected native promise reports them to the test runner.
declare const Zone: Record<string, unknown>;
declare const __zone_symbol__Promise: PromiseConstructor;
Zone['__zone_symbol__unhandledPromiseRejectionHandler'] = (error: unknown) => void __zone_symbol__Promise.reject(error);

/** Environment that provides the document of the tests. */
declare const jsdom: { window: Window };
// newer versions of Node have a global `localStorage` of their own, which hides that of the document
Object.defineProperty(globalThis, 'localStorage', { value: jsdom.window.localStorage });
// missing in jsdom; all queries match, also that for reduced motion, so nothing is animated
globalThis.matchMedia = () => ({ matches: true }) as MediaQueryList;

// missing in jsdom
globalThis.IntersectionObserver = class {
  observe(): void {}
  disconnect(): void {}
} as never;

// jsdom runs all animation frames by one interval, which belongs to the test that requested the first frame. After that test,
// others would wait for a frame without end. So each frame gets its own timer.
globalThis.requestAnimationFrame = (draw) => setTimeout(() => draw(performance.now()), 16) as never;
globalThis.cancelAnimationFrame = (frame) => clearTimeout(frame);

// Clears the intervals that a test has left running, so that they don't run in the next one.
const intervals: ReturnType<typeof setInterval>[] = [];
const originalSetInterval = globalThis.setInterval;
globalThis.setInterval = ((...args: Parameters<typeof originalSetInterval>) => {
  const timer = originalSetInterval(...args);
  intervals.push(timer);
  return timer;
}) as typeof originalSetInterval;
afterEach(() => intervals.splice(0).forEach(clearInterval));

// Test files share one document and one storage, which are reset after each test.
afterEach(async () => {
  vi.useRealTimers();
  // code that is still being imported, for instance for a toast, must run in the test that has requested it
  await vi.dynamicImportSettled();
  vi.restoreAllMocks();
  localStorage.clear();
  document.body.replaceChildren();
  document.body.removeAttribute('class');
});
