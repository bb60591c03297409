import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  ContentChild,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  OnChanges,
  OnDestroy,
  Output,
  SimpleChanges,
  TemplateRef,
  ViewChild,
} from '@angular/core';
import type { Swiper } from 'swiper';
import { firstProductShown } from '../../core/first-product-shown';

/**
 * Slides to swipe through. Expects the template of a slide as content:
 *
 *     <zv-carousel [slides]="banners" loop dots="corner" [autoplayMs]="4000" (tapped)="open($event)">
 *       <ng-template let-banner let-index="index">
 *         <button type="button"><img [src]="banner.imageUrl" [alt]="banner.title" /></button>
 *       </ng-template>
 *     </zv-carousel>
 *
 * Notices only a new array of slides, not changes within the array.
 */
@Component({
  selector: 'zv-carousel',
  imports: [NgTemplateOutlet],
  templateUrl: './carousel.component.html',
  styleUrl: './carousel.component.css',
})
export class ZvCarouselComponent<T> implements OnChanges, OnDestroy {
  @Input({ required: true }) slides: readonly T[] = [];
  @Input() startIndex = 0;
  @Input({ transform: booleanAttribute }) loop = false;
  @Input() dots?: 'corner' | 'middle' | 'below';
  /** 0 for no autoplay. */
  @Input() autoplayMs = 0;
  @Input() slidesPerView = 1;
  @Input() gapPx = 0;
  /** Lets two fingers or a double tap enlarge a picture. */
  @Input({ transform: booleanAttribute }) zoom = false;

  @Output() tapped = new EventEmitter<T>();
  @Output() slideChange = new EventEmitter<number>();

  @ContentChild(TemplateRef) slideTemplate!: TemplateRef<{ $implicit: T; index: number }>;

  /** Index of the first visible slide. */
  index = 0;
  /** Key in the template, so that each new list of slides gets new elements. */
  revision = 0;

  private swiper?: Swiper;
  private autoplayTimer?: ReturnType<typeof setTimeout>;
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);

  /** Shows a new list of slides from `startIndex` on. Ignores a later change of `startIndex` alone. */
  ngOnChanges({ slides }: SimpleChanges<ZvCarouselComponent<T>>): void {
    if (!slides) return;
    this.revision++;
    this.index = Math.max(0, Math.min(this.startIndex, this.slides.length - 1));
  }

  ngOnDestroy(): void {
    this.destroySwiper();
  }

  /** Called with a new element for each list of slides. Creates a Swiper there. */
  @ViewChild('stage') set stage(element: ElementRef<HTMLElement> | undefined) {
    this.destroySwiper();
    if (element) void this.zone.runOutsideAngular(() => this.createSwiper(element.nativeElement));
  }

  /**
   * Number of slides that move together and share a dot. 1 in an endless carousel, where Swiper would fill up the last group
   * with blank slides.
   */
  get slidesPerGroup(): number {
    return this.isEndless ? 1 : Math.floor(this.slidesPerView);
  }

  get groupCount(): number {
    return Math.ceil(this.slides.length / this.slidesPerGroup);
  }

  /** Rounded up, since an incomplete last group is shown together with the last slides of the group before. */
  get activeDot(): number {
    return Math.ceil(this.index / this.slidesPerGroup);
  }

  /** Whether the last slide is followed by the first one. False if all slides fit into the view. */
  private get isEndless(): boolean {
    return this.loop && this.slides.length > Math.ceil(this.slidesPerView);
  }

  /** Shows the slide with this index, and emits `slideChange` if it is another one. */
  slideTo(index: number, animated = true): void {
    if (this.swiper) this.swiper.slideToLoop(index, animated ? undefined : 0);
    else this.onSlideShown(index);
  }

  next(): void {
    this.swiper?.slideNext();
  }

  previous(): void {
    this.swiper?.slidePrev();
  }

  /**
   * Waits for the app's first screen, then creates the Swiper that makes the slides movable. With an `autoplayMs`, starts
   * the autoplay, unless the customer has turned off animations.
   */
  private async createSwiper(element: HTMLElement): Promise<void> {
    // until then, CSS positions the slides
    await firstProductShown;
    const { Swiper, Zoom } = await import('./swiper');
    if (!element.isConnected) return;
    this.swiper = new Swiper(element, {
      modules: [Zoom],
      zoom: this.zoom,
      initialSlide: this.index,
      loop: this.isEndless,
      // Swiper would wait for the end of each movement, which browsers don't report if the page is hidden meanwhile
      loopPreventsSliding: false,
      slidesPerView: this.slidesPerView,
      slidesPerGroup: this.slidesPerGroup,
      spaceBetween: this.gapPx,
      threshold: 20,
      lazyPreloadPrevNext: 1,
      runCallbacksOnInit: false,
      on: { realIndexChange: ({ realIndex }) => this.zone.run(() => this.onSlideShown(realIndex)) },
    });
    if (this.autoplayMs && !matchMedia('(prefers-reduced-motion: reduce)').matches) this.startAutoplay(element);
  }

  /** Shows the next slide every `autoplayMs`, except while the page is hidden or a finger touches the slides. */
  private startAutoplay(slidesElement: HTMLElement): void {
    const pause = () => clearTimeout(this.autoplayTimer);
    const schedule = () => {
      pause();
      if (!this.autoplayMs) return;
      this.autoplayTimer = setTimeout(() => {
        // `offsetParent` is null on a hidden page
        if (this.host.offsetParent) this.next();
        schedule();
      }, this.autoplayMs);
    };
    slidesElement.addEventListener('touchstart', pause, { passive: true });
    slidesElement.addEventListener('touchend', schedule);
    slidesElement.addEventListener('touchcancel', schedule);
    schedule();
  }

  /** Removes the Swiper, if any, and stops the autoplay. */
  private destroySwiper(): void {
    clearTimeout(this.autoplayTimer);
    this.swiper?.destroy(true, /* cleanStyles */ false);
    this.swiper = undefined;
  }

  /** Stores and emits the index of the first visible slide, if it has changed. */
  private onSlideShown(index: number): void {
    if (index === this.index) return;
    this.index = index;
    this.slideChange.emit(index);
  }
}
