import { ChangeDetectorRef, ElementRef, inject, NgZone } from '@angular/core';

/**
 * Pauses the change detection of a component with `content-visibility: auto` while the browser skips it. Call it in a field
 * initializer. Returns a function that resumes the change detection until the browser skips the component again.
 */
export function detachWhileSkipped(): () => void {
  const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
  const changeDetector = inject(ChangeDetectorRef);
  const onVisibilityChange = (change: Event) => {
    // ignore events of elements inside, which can be skipped on their own
    if (change.target !== nativeElement) return;
    if ((change as ContentVisibilityAutoStateChangeEvent).skipped) return changeDetector.detach();
    changeDetector.reattach();
    changeDetector.detectChanges();
  };
  inject(NgZone).runOutsideAngular(() =>
    nativeElement.addEventListener('contentvisibilityautostatechange', onVisibilityChange),
  );
  return () => changeDetector.reattach();
}
