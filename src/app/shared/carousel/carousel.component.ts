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
 * Slides to swipe through. Its content is the template of a slide:
 *
 *     <zv-carousel [slides]="banners" loop dots="corner" [autoplayMs]="4000" (tapped)="open($event)">
 *       <ng-template let-banner let-index="index">
 *         <button type="button"><img [src]="banner.imageUrl" [alt]="banner.title" /></button>
 *       </ng-template>
 *     </zv-carousel>
 *
 * A new list of slides makes a new carousel, so slides are replaced and never changed in place.
 */
@Component({
  selector: 'zv-carousel',
  imports: [NgTemplateOutlet],
  templateUrl: './carousel.component.html',
  styleUrl: './carousel.component.css',
})
export class ZvCarouselComponent<T> implements OnChanges, OnDestroy {
  @Input({ required: true }) slides: readonly T[] = [];
  /** The index shown first. */
  @Input() startIndex = 0;
  @Input({ transform: booleanAttribute }) loop = false;
  /** Where the dots are: on the slides at their corner or in their middle, or below them. */
  @Input() dots?: 'corner' | 'middle' | 'below';
  /** Turns by itself after so many milliseconds, but not under a finger; 0 ends it. */
  @Input() autoplayMs = 0;
  @Input() slidesPerView = 1;
  /** Between two slides, in pixels. */
  @Input() gapPx = 0;
  /** Two fingers or a double tap enlarge a slide's picture. */
  @Input({ transform: booleanAttribute }) zoom = false;

  @Output() tapped = new EventEmitter<T>();
  /** The index now shown. */
  @Output() slideChange = new EventEmitter<number>();

  @ContentChild(TemplateRef) slideTemplate!: TemplateRef<{ $implicit: T; index: number }>;

  /** The index of the slide now shown. */
  index = 0;
  /** Counts the lists of slides. */
  revision = 0;

  private swiper?: Swiper;
  private turn?: ReturnType<typeof setTimeout>;
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);

  ngOnChanges({ slides }: SimpleChanges): void {
    if (!slides) return;
    this.revision++;
    this.index = Math.max(0, Math.min(this.startIndex, this.slides.length - 1));
  }

  ngOnDestroy(): void {
    this.stop();
  }

  /** Comes anew with every list of slides. */
  @ViewChild('stage') set stage(stage: ElementRef<HTMLElement> | undefined) {
    this.stop();
    if (stage) void this.zone.runOutsideAngular(() => this.run(stage.nativeElement));
  }

  /** So many slides move on at once, and have one dot. An endless carousel would fill the last group with blank ones. */
  get slidesPerGroup(): number {
    return this.isEndless ? 1 : Math.floor(this.slidesPerView);
  }

  get groupCount(): number {
    return Math.ceil(this.slides.length / this.slidesPerGroup);
  }

  /** The last group may not be full. */
  get activeDot(): number {
    return Math.ceil(this.index / this.slidesPerGroup);
  }

  private get isEndless(): boolean {
    return this.loop && this.slides.length > Math.ceil(this.slidesPerView);
  }

  slideTo(index: number, animated = true): void {
    if (this.swiper) this.swiper.slideToLoop(index, animated ? undefined : 0);
    else this.arriveAt(index);
  }

  next(): void {
    this.swiper?.slideNext();
  }

  previous(): void {
    this.swiper?.slidePrev();
  }

  /** The slides stand in their places already, so nothing moves when they learn to. */
  private async run(stage: HTMLElement): Promise<void> {
    await firstProductShown;
    const { Swiper, Zoom } = await import('./swiper');
    if (!stage.isConnected) return;
    this.swiper = new Swiper(stage, {
      modules: [Zoom],
      zoom: this.zoom,
      initialSlide: this.index,
      loop: this.isEndless,
      // a page that is hidden in the middle of a turn never hears of its end
      loopPreventsSliding: false,
      slidesPerView: this.slidesPerView,
      slidesPerGroup: this.slidesPerGroup,
      spaceBetween: this.gapPx,
      threshold: 20,
      // pictures with loading="lazy" come one slide ahead of the finger
      lazyPreloadPrevNext: 1,
      runCallbacksOnInit: false,
      on: { realIndexChange: ({ realIndex }) => this.zone.run(() => this.arriveAt(realIndex)) },
    });
    if (this.autoplayMs && !matchMedia('(prefers-reduced-motion: reduce)').matches) this.turnByItself(stage);
  }

  /** A finger on the slides stops the clock, and starts it anew when it leaves. */
  private turnByItself(stage: HTMLElement): void {
    const halt = () => clearTimeout(this.turn);
    const wait = () => {
      halt();
      if (!this.autoplayMs) return;
      this.turn = setTimeout(() => {
        // not on a page that lies under another
        if (this.host.offsetParent) this.next();
        wait();
      }, this.autoplayMs);
    };
    stage.addEventListener('touchstart', halt, { passive: true });
    stage.addEventListener('touchend', wait);
    stage.addEventListener('touchcancel', wait);
    wait();
  }

  private stop(): void {
    clearTimeout(this.turn);
    this.swiper?.destroy(true, false);
    this.swiper = undefined;
  }

  private arriveAt(index: number): void {
    if (index === this.index) return;
    this.index = index;
    this.slideChange.emit(index);
  }
}
