import { ChangeDetectorRef, ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { installPrototypeMethods } from './app/core/i18n/prototype-methods';
import { ClientInfo } from './app/core/session/client-info';

installPrototypeMethods();

// the first test of a file waits for all that it imports: on a busy machine that takes a while
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 });

// A failure that nobody waits for ends with the zones, which print it and let the tests pass: the runner must see it, too.
declare const Zone: Record<string, unknown>;
declare const __zone_symbol__Promise: PromiseConstructor;
Zone['__zone_symbol__unhandledPromiseRejectionHandler'] = (error: unknown) => void __zone_symbol__Promise.reject(error);

/** Whose document the tests see. */
declare const jsdom: { window: Window };
// newer Nodes have a store of their own by this name, which hides the document's
Object.defineProperty(globalThis, 'localStorage', { value: jsdom.window.localStorage });
// the document has no screen to ask; here nothing moves by itself
globalThis.matchMedia = () => ({ matches: true }) as MediaQueryList;

// A test may make a page by its class alone: it has an element all the same.
beforeEach(() => {
  const element = new ElementRef(document.createElement('div'));
  const changes = { detectChanges: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: element },
      { provide: ChangeDetectorRef, useValue: changes },
    ],
  });
});

// The document times all its frames by one interval: it ends with the test that asked for the first, or where the app
// doesn't see it, and who waits for a frame or for the app to settle then waits for ever. So each has its own timer.
globalThis.requestAnimationFrame = (draw) => setTimeout(() => draw(performance.now()), 16) as never;
globalThis.cancelAnimationFrame = (frame) => clearTimeout(frame);

// What a test leaves waiting must not speak in the next one.
const waiting: ReturnType<typeof setInterval>[] = [];
const start = globalThis.setInterval;
globalThis.setInterval = ((...asked: Parameters<typeof start>) => {
  const timer = start(...asked);
  waiting.push(timer);
  return timer;
}) as typeof start;
afterEach(() => waiting.splice(0).forEach(clearInterval));

// Test files share one document, one store and one session: each test finds them as at the start.
afterEach(async () => {
  vi.useRealTimers();
  // a part of the app that is still loading, as that of a toast, goes on in the test that asked for it
  await vi.dynamicImportSettled();
  vi.restoreAllMocks();
  localStorage.clear();
  document.body.replaceChildren();
  document.body.removeAttribute('class');
  const info = ClientInfo.instance as unknown as Record<string, unknown>;
  for (const field of Object.keys(info)) delete info[field];
  Object.assign(info, new ClientInfo());
});
