import { Directive, ElementRef, inject, Input, NgZone, OnChanges } from '@angular/core';

/**
 * A picture that loads when it comes near the screen and fades in. Until then, and for good when there is none, its grey
 * box `.zv-pic` stays. It follows its address, since lists use their rows again.
 */
@Directive({ selector: 'img[data-original]', host: { class: 'zv-lazy', loading: 'lazy', decoding: 'async' } })
export class LazyImageDirective implements OnChanges {
  @Input({ alias: 'data-original', required: true }) url: string | null | undefined;

  private readonly image = inject<ElementRef<HTMLImageElement>>(ElementRef).nativeElement;

  constructor() {
    // a list loads hundreds of pictures: none of them is a reason to refresh the screen
    inject(NgZone).runOutsideAngular(() => this.image.addEventListener('load', () => this.show(true)));
  }

  ngOnChanges(): void {
    this.image.removeAttribute('src');
    if (this.url) this.image.src = this.url;
    // a picture that the browser still has is there at once
    this.show(this.image.complete && this.image.naturalWidth > 0);
  }

  private show(there: boolean): void {
    this.image.classList.toggle('shown', there);
  }
}
