import { Component, DoCheck, ElementRef, Input, OnDestroy, ViewChild } from '@angular/core';
import { ListPager } from '../list-pager';
import { LoadErrorComponent } from '../load-error/load-error.component';
import { ZvTranslatePipe } from '../pipes/text.pipes';

/**
 * The foot of a list: loads more rows before the customer reaches the end, and shows errors and the end text. Its content,
 * usually a skeleton, shows while rows are loading.
 */
@Component({
  selector: 'zv-list-foot',
  imports: [LoadErrorComponent, ZvTranslatePipe],
  template: `
    <i #ahead></i>
    <!-- no skeleton while a complete list is reloaded -->
    @if ((pager.loading && !pager.isComplete) || isRendering) {
      <ng-content />
    } @else if (pager.error) {
      <zv-load-error (retry)="pager.next()" />
    } @else if (pager.isComplete && endText) {
      <p class="zv-note">{{ endText | zvtranslate }}</p>
    }
  `,
  styles: `
    /* otherwise new rows would not push the foot away, but scroll the list */
    :host {
      overflow-anchor: none;
    }
    p.zv-note {
      padding: var(--zv-4);
      text-align: center;
    }
    /* the last two screens of the list: when they become visible, the next page loads */
    i {
      position: absolute;
      width: 1px;
      height: 200vh;
      translate: 0 -100%;
      visibility: hidden;
    }
  `,
})
export class ListFootComponent implements DoCheck, OnDestroy {
  @Input({ required: true }) pager!: Pick<ListPager<unknown>, 'loading' | 'error' | 'isComplete' | 'next' | 'page'>;
  @Input() endText?: string;
  /** Whether the list is still rendering loaded rows. */
  @Input() isRendering = false;

  @ViewChild('ahead', { static: true }) private readonly ahead!: ElementRef<HTMLElement>;
  /** Whether rows were being loaded or rendered at the last change detection. */
  private isPending = true;
  private readonly endObserver = new IntersectionObserver((entries) => {
    const { page, error } = this.pager;
    if (entries.at(-1)!.isIntersecting && page && !error && !this.isPending) this.pager.next();
  });

  /** When all loaded rows are rendered, observes the end of the list anew, which also reports whether it is still near. */
  ngDoCheck(): void {
    const wasPending = this.isPending;
    this.isPending = this.pager.loading || this.isRendering;
    if (!wasPending || this.isPending) return;
    this.endObserver.disconnect();
    this.endObserver.observe(this.ahead.nativeElement);
  }

  ngOnDestroy(): void {
    this.endObserver.disconnect();
  }
}
