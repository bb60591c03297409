import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/**
 * Calls when a tab is in sight again after what lay above all tabs has gone: only their frame hears of that, and not the tab.
 * For constructors.
 */
export function followReturn(comeBack: () => void): void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  fromEvent(document, 'ionViewWillEnter', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => {
      const isFrame = target !== page && (target as Node).contains(page);
      if (isFrame && !page.closest('.ion-page-hidden')) comeBack();
    });
}
