import { ChangeDetectorRef, ElementRef } from '@angular/core';
import { installPrototypeMethods } from './app/core/i18n/prototype-methods';
import { ClientInfo } from './app/core/session/client-info';

installPrototypeMethods();

// Test files share one session, which is reset after each test.
afterEach(() => {
  const info = ClientInfo.instance as unknown as Record<string, unknown>;
  for (const field of Object.keys(info)) delete info[field];
  Object.assign(info, new ClientInfo());
});

/** For tests that create a page from its class only, without a template: the element and the change detector. */
export default [
  { provide: ElementRef, useFactory: () => new ElementRef(document.createElement('div')) },
  { provide: ChangeDetectorRef, useValue: { detectChanges: () => undefined } },
];
