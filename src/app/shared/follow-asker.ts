import { ChangeDetectorRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { Asker } from '../core/session/asker.service';

/**
 * Loads a screen anew when the customer, the language or the currency is another one: at once when it is in sight, also
 * under a sheet; else when it is next seen. For constructors; pages have it as a method.
 */
export function followAsker(load: () => void): void {
  const asker = inject(Asker);
  const screen = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const changes = inject(ChangeDetectorRef);
  let known = asker.key;
  merge(asker.changed$, fromEvent(document, 'ionViewWillEnter', { capture: true }))
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      if (asker.isSettling || asker.key === known || screen.closest('.ion-page-hidden')) return;
      known = asker.key;
      load();
      // what the page takes away must not load as well
      changes.detectChanges();
    });
}
