import { ChangeDetectorRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { SessionWatcher } from '../core/session/session-watcher.service';

/**
 * Calls `load` when the customer, the language or the currency has changed: at once if the screen is visible or below a
 * sheet, otherwise when it is shown next. The first load is up to the caller. Call it in a constructor.
 */
export function onSessionChange(load: () => void): void {
  const session = inject(SessionWatcher);
  const screen = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const changeDetector = inject(ChangeDetectorRef);
  let loadedKey = session.key;
  merge(session.changed$, fromEvent(document, 'ionViewWillEnter', { capture: true }))
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      if (session.isChanging || session.key === loadedKey || screen.closest('.ion-page-hidden')) return;
      loadedKey = session.key;
      load();
      // removes the parts that the page no longer shows, before they reload as well
      changeDetector.detectChanges();
    });
}
