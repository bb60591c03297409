import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/**
 * Calls `onReturn` when a tab is visible again after a page that covered all tabs. Ionic notifies only the component around
 * the tabs. Call it in a constructor.
 */
export function onTabReturn(onReturn: () => void): void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  fromEvent(document, 'ionViewWillEnter', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => {
      const isAroundTab = target !== page && (target as Node).contains(page);
      if (isAroundTab && !page.closest('.ion-page-hidden')) onReturn();
    });
}
