import { Component, DoCheck, ElementRef, inject, Input, NgZone } from '@angular/core';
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
    <!-- a complete list that is asked for anew stays as it is -->
    @if ((pager.loading && !pager.ended) || isDrawing) {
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
export class ListFootComponent implements DoCheck {
  @Input({ required: true }) pager!: Pick<ListPager<unknown>, 'loading' | 'failure' | 'ended' | 'next'>;
  /** Stands at the end of a list that customers look for the end of. */
  @Input() end?: string;
  /** Rows that came are still being drawn: their end is not the end yet. */
  @Input() isDrawing = false;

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
    this.isBusy = this.pager.loading || this.isDrawing;
    if (wasBusy && !this.isBusy) this.zone.runOutsideAngular(() => setTimeout(() => void this.lookAgain(), PAUSE));
  }

  private next(scroll: Event): void {
    // once they are drawn it looks again
    if (!this.isDrawing) this.pager.next(scroll);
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
