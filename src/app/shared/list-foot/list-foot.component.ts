import { Component, DoCheck, ElementRef, inject, Input, NgZone } from '@angular/core';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { ListPager } from '../list-pager';
import { LoadErrorComponent } from '../load-error/load-error.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/** Milliseconds in which the last rows that were drawn come onto the screen. */
const PAINT_DELAY_MS = 32;

/**
 * Stands under the rows of a list and says how it goes on. It loads the next page before the customer has come to the end;
 * what is put into it shows meanwhile: the shape of what comes.
 */
@Component({
  selector: 'zv-list-foot',
  imports: [LoadErrorComponent, IonInfiniteScroll, ZvTranslatePipe],
  template: `
    <!-- a complete list that is asked for anew stays as it is -->
    @if ((pager.loading && !pager.isComplete) || isRendering) {
      <ng-content />
    } @else if (pager.error) {
      <zv-load-error (retry)="pager.next()" />
    } @else if (pager.isComplete && endText) {
      <p class="zv-note">{{ endText | zvtranslate }}</p>
    }
    <!-- stays while a page loads: a new one would miss the scrolling until it has found its page -->
    @if (!pager.isComplete && !pager.error) {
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
export class ListFootComponent implements DoCheck {
  @Input({ required: true }) pager!: Pick<ListPager<unknown>, 'loading' | 'error' | 'isComplete' | 'next'>;
  /** Stands at the end of a list that customers look for the end of. */
  @Input() endText?: string;
  /** Rows that came are still being drawn: their end is not the end yet. */
  @Input() isRendering = false;

  /** Rows are on their way, or being drawn. */
  private isBusy = false;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);

  constructor() {
    // a frame in which the page moves has no time for more
    const wait = (scroll: Event) => setTimeout(() => this.zone.run(() => this.next(scroll)));
    this.zone.runOutsideAngular(() => this.element.addEventListener('ionInfinite', wait));
  }

  ngDoCheck(): void {
    const wasBusy = this.isBusy;
    this.isBusy = this.pager.loading || this.isRendering;
    if (wasBusy && !this.isBusy)
      this.zone.runOutsideAngular(() => setTimeout(() => void this.lookAgain(), PAINT_DELAY_MS));
  }

  private next(scroll: Event): void {
    // once they are drawn it looks again
    if (!this.isRendering) this.pager.next(scroll);
  }

  /** The end may be far away by now, or still near the screen: of rows that don't fill it nobody can scroll to the end. */
  private async lookAgain(): Promise<void> {
    const infinite = this.element.querySelector('ion-infinite-scroll');
    if (!infinite || this.isBusy) return;
    await infinite.complete();
    const scroller = await infinite.closest('ion-content')?.getScrollElement();
    scroller?.dispatchEvent(new Event('scroll'));
  }
}
