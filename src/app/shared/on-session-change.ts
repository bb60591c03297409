import { ChangeDetectorRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { SessionWatcher } from '../core/session/session-watcher.service';

/**
 * Calls `load` when the customer, the language or the currency has changed: at once if the screen is visible or below a sheet,
 * otherwise when it is shown next. Call it in a constructor. Pages have it as a method.
 */
export function onSessionChange(load: () => void): void {
  const asker = inject(SessionWatcher);
  const screen = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const changes = inject(ChangeDetectorRef);
  let known = asker.key;
  merge(asker.changed$, fromEvent(document, 'ionViewWillEnter', { capture: true }))
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      if (asker.isChanging || asker.key === known || screen.closest('.ion-page-hidden')) return;
      known = asker.key;
      load();
      // destroys parts that the page no longer shows, before they load, too
      changes.detectChanges();
    });
}
