import { Component, DoCheck, ElementRef, inject, Input, NgZone } from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { ListPager } from '../list-pager';
import { LoadErrorComponent } from '../load-error/load-error.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** Time until newly rendered rows are painted. */
const PAINT_DELAY_MS = 32;

/**
 * The foot of a list: loads more rows before the customer reaches the end, and shows errors and the end text. Its content,
 * usually a skeleton, shows while rows are loading.
 */
@Component({
  selector: 'zv-list-foot',
  imports: [LoadErrorComponent, IonInfiniteScroll, ZvTranslatePipe],
  template: `
    <!-- no skeleton while a complete list is reloaded -->
    @if ((pager.loading && !pager.isComplete) || isRendering) {
      <ng-content />
    } @else if (pager.error) {
      <zv-load-error (retry)="pager.next()" />
    } @else if (pager.isComplete && endText) {
      <p class="zv-note">{{ endText | zvtranslate }}</p>
    }
    <!-- stays while a page is loading, since a new infinite scroll misses events until it is initialized -->
    @if (!pager.isComplete && !pager.error) {
      <ion-infinite-scroll threshold="200%" />
    }
  `,
  styles: `
    p.zv-note {
      padding: var(--zv-4);
      text-align: center;
    }
    /* without a height, it would never emit */
    ion-infinite-scroll {
      min-height: 1px;
    }
  `,
})
export class ListFootComponent implements DoCheck {
  @Input({ required: true }) pager!: Pick<ListPager<unknown>, 'loading' | 'error' | 'isComplete' | 'next'>;
  @Input() endText?: string;
  /** Whether the list is still rendering loaded rows. */
  @Input() isRendering = false;

  /** Whether rows were being loaded or rendered at the last change detection. */
  private isPending = false;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);

  constructor() {
    // in a task of its own, so that it doesn't delay a frame while scrolling
    const onInfiniteScroll = (scroll: Event) => setTimeout(() => this.zone.run(() => this.next(scroll)));
    this.zone.runOutsideAngular(() => this.element.addEventListener('ionInfinite', onInfiniteScroll));
  }

  /** When all loaded rows are rendered, loads the next page if the end of the list is still near. */
  ngDoCheck(): void {
    const wasPending = this.isPending;
    this.isPending = this.pager.loading || this.isRendering;
    if (wasPending && !this.isPending)
      this.zone.runOutsideAngular(() => setTimeout(() => void this.checkScrollPosition(), PAINT_DELAY_MS));
  }

  private next(scroll: Event): void {
    // if rows are still being rendered, `checkScrollPosition()` follows afterwards
    if (!this.isRendering) this.pager.next(scroll);
  }

  /**
   * Lets the infinite scroll check again whether the end is near. Otherwise a list that is too short to scroll would never
   * load its next page.
   */
  private async checkScrollPosition(): Promise<void> {
    const infinite = this.element.querySelector('ion-infinite-scroll');
    if (!infinite || this.isPending) return;
    await infinite.complete();
    const scroller = await infinite.closest('ion-content')?.getScrollElement();
    scroller?.dispatchEvent(new Event('scroll'));
  }
}
