import { ChangeDetectorRef, ElementRef, inject, NgZone } from '@angular/core';

/**
 * For a component with `content-visibility: auto`, as it is made: while the browser skips it, far from the screen, it is not
 * refreshed either. The answer wakes it for new rows, which the list would lack until the component comes near.
 */
export function detachWhileSkipped(): () => void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const changes = inject(ChangeDetectorRef);
  const follow = (change: Event) => {
    // what lies in it may be skipped by itself
    if (change.target !== nativeElement) return;
    if ((change as ContentVisibilityAutoStateChangeEvent).skipped) return changes.detach();
    changes.reattach();
    changes.detectChanges();
  };
  inject(NgZone).runOutsideAngular(() => nativeElement.addEventListener('contentvisibilityautostatechange', follow));
  return () => changes.reattach();
}
