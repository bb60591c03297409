import { Directive, ElementRef, inject, Input, NgZone, OnChanges } from '@angular/core';

/**
 * Loads a picture when it is near the visible area, and fades it in. Until then its grey box `.zv-pic` is visible. The URL
 * may change, since lists reuse their rows.
 */
@Directive({ selector: 'img[data-original]', host: { class: 'zv-lazy', loading: 'lazy', decoding: 'async' } })
export class LazyImageDirective implements OnChanges {
  @Input({ alias: 'data-original', required: true }) url: string | null | undefined;

  private readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;

  constructor() {
    // no change detection for each of hundreds of pictures
    inject(NgZone).runOutsideAngular(() => this.image.addEventListener('load', () => this.setShown(true)));
  }

  /** Removes the previous picture at once. The new one loads when it is near the visible area. */
  ngOnChanges(): void {
    this.image.removeAttribute('src');
    if (this.url) this.image.src = this.url;
    // a cached picture is complete at once
    this.setShown(this.image.complete && this.image.naturalWidth > 0);
  }

  private setShown(isShown: boolean): void {
    this.image.classList.toggle('shown', isShown);
  }
}
