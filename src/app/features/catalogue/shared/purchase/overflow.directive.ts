import { AfterViewInit, Directive, ElementRef, inject, NgZone, OnDestroy } from '@angular/core';

/**
 * Knows whether a row that scrolls sideways holds more than it shows, and brings what is chosen into sight. What scrolls is
 * its only child.
 */
@Directive({ selector: '[appOverflow]', exportAs: 'overflow' })
export class OverflowDirective implements AfterViewInit, OnDestroy {
  isOverflowing = false;

  private readonly zone = inject(NgZone);
  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sizes = new ResizeObserver(() => this.measure());

  ngAfterViewInit(): void {
    this.sizes.observe(this.row);
    this.sizes.observe(this.row.firstElementChild!);
  }

  ngOnDestroy(): void {
    this.sizes.disconnect();
  }

  private measure(): void {
    const isOver = this.row.firstElementChild!.clientWidth > this.row.clientWidth;
    const chosen = this.row.querySelector<HTMLElement>('[aria-pressed=true]');
    if (isOver && chosen) this.row.scrollLeft = chosen.offsetLeft - (this.row.clientWidth - chosen.offsetWidth) / 2;
    if (isOver !== this.isOverflowing) this.zone.run(() => (this.isOverflowing = isOver));
  }
}
