import { Component, ElementRef, inject, Input, NgZone, OnChanges } from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { FailedComponent } from '../failed/failed.component';
import { ListPager } from '../list-pager';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** Milliseconds in which the last rows that were drawn come onto the screen. */
const PAUSE = 32;

/**
 * Stands under the rows of a list and says how it goes on. It loads the next page before the customer has come to the end;
 * what is put into it shows meanwhile: the shape of what comes.
 */
@Component({
  selector: 'zv-list-foot',
  imports: [FailedComponent, IonInfiniteScroll, ZvTranslatePipe],
  template: `
    @if (pager.loading || isDrawing) {
      <ng-content />
    } @else if (pager.failure) {
      <zv-failed (again)="pager.next()" />
    } @else if (pager.ended && end) {
      <p class="zv-note">{{ end | zvtranslate }}</p>
    }
    <!-- stays while a page loads: a new one would miss the scrolling until it has found its page -->
    @if (!pager.ended && !pager.failure) {
      <ion-infinite-scroll threshold="200%" />
    }
  `,
  styles: `
    p.zv-note {
      padding: var(--zv-4);
      text-align: center;
    }
    /* without any height it would never load */
    ion-infinite-scroll {
      min-height: 1px;
    }
  `,
})
export class ListFootComponent implements OnChanges {
  @Input({ required: true }) pager!: Pick<ListPager<unknown>, 'loading' | 'failure' | 'ended' | 'next'>;
  /** Stands at the end of the list. */
  @Input() end = 'No more products.';
  /** Rows that came are still being drawn: their end is not the end yet. */
  @Input() isDrawing = false;

  /** Has been scrolled to while rows were being drawn. */
  private early?: HTMLIonInfiniteScrollElement;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const zone = inject(NgZone);
    // a frame in which the page moves has no time for more
    const wait = (scroll: Event) => setTimeout(() => zone.run(() => this.next(scroll)));
    zone.runOutsideAngular(() => nativeElement.addEventListener('ionInfinite', wait));
  }

  ngOnChanges(): void {
    if (this.isDrawing || !this.early) return;
    const { early } = this;
    this.early = undefined;
    setTimeout(() => void this.lookAgain(early), PAUSE);
  }

  private next(scroll: Event): void {
    if (this.isDrawing) this.early = scroll.target as HTMLIonInfiniteScrollElement;
    else this.pager.next(scroll);
  }

  /** The end may be far away by now, or still near the screen. */
  private async lookAgain(infinite: HTMLIonInfiniteScrollElement): Promise<void> {
    await infinite.complete();
    const scroller = await infinite.closest('ion-content')?.getScrollElement();
    scroller?.dispatchEvent(new Event('scroll'));
  }
}
