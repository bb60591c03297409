import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';

/**
 * Calls `comeBack` when a tab is visible again after a page that covered all tabs has closed. The framework tells that only to
 * the component around the tabs, not to the tab. Call it in a constructor.
 */
export function onTabReturn(comeBack: () => void): void {
  const page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  fromEvent(document, 'ionViewWillEnter', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(({ target }) => {
      const isFrame = target !== page && (target as Node).contains(page);
      if (isFrame && !page.closest('.ion-page-hidden')) comeBack();
    });
}
