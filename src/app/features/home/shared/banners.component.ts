import { Component, EventEmitter, Input, Output } from '@angular/core';
import { HomeAd } from '../../../core/records/home';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';

const FALLBACK_PICTURE = 'assets/images/noBigbanner.jpg';

/** Carousel of banners. It takes its space before the banners are loaded. */
@Component({
  selector: 'app-banners',
  imports: [ZvCarouselComponent],
  template: `
    @if (ads?.length) {
      <zv-carousel [slides]="ads!" loop dots="corner" [autoplayMs]="4000" [gapPx]="10" (tapped)="tapped.emit($event)">
        <ng-template let-ad let-index="index">
          <button type="button">
            <img
              [attr.loading]="index < 2 ? 'eager' : 'lazy'"
              [attr.fetchpriority]="index < 2 ? 'high' : null"
              [src]="ad.imageUrl"
              [alt]="ad.title ?? ''"
              (error)="onImgError($event.target)"
            />
          </button>
        </ng-template>
      </zv-carousel>
    }
  `,
  styles: `
    :host {
      display: block;
      margin: var(--zv-3) var(--zv-3) 0;
      aspect-ratio: 15 / 7;
      border-radius: var(--zv-round);
      overflow: hidden;
      background: var(--zv-light-deep);
    }
    zv-carousel,
    button,
    img {
      display: block;
      width: 100%;
      height: 100%;
    }
    img {
      object-fit: cover;
    }
  `,
})
export class BannersComponent {
  @Input() ads?: HomeAd[];
  @Output() readonly tapped = new EventEmitter<HomeAd>();

  /** Replaces a picture that could not be loaded. */
  onImgError(image: EventTarget | null): void {
    const picture = image as HTMLImageElement;
    if (!picture.src.endsWith(FALLBACK_PICTURE)) picture.src = FALLBACK_PICTURE;
  }
}
