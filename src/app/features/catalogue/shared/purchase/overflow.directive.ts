import { AfterViewInit, Directive, ElementRef, inject, NgZone, OnDestroy } from '@angular/core';

/** Detects whether a row is narrower than its only child, and scrolls to the selected choice. */
@Directive({ selector: '[appOverflow]', exportAs: 'overflow' })
export class OverflowDirective implements AfterViewInit, OnDestroy {
  isOverflowing = false;

  private readonly zone = inject(NgZone);
  private readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly resizeObserver = new ResizeObserver(() => this.measure());

  ngAfterViewInit(): void {
    this.resizeObserver.observe(this.row);
    this.resizeObserver.observe(this.row.firstElementChild!);
  }

  ngOnDestroy(): void {
    this.resizeObserver.disconnect();
  }

  /** Updates `isOverflowing`. If it is true, scrolls to the selected choice. */
  private measure(): void {
    const isOverflowing = this.row.firstElementChild!.clientWidth > this.row.clientWidth;
    const selected = this.row.querySelector<HTMLElement>('[aria-pressed=true]');
    if (isOverflowing && selected)
      this.row.scrollLeft = selected.offsetLeft - (this.row.clientWidth - selected.offsetWidth) / 2;
    if (isOverflowing !== this.isOverflowing) this.zone.run(() => (this.isOverflowing = isOverflowing));
  }
}
