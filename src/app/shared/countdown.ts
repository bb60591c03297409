import { ChangeDetectorRef, Directive, EventEmitter, inject, Input, NgZone, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { interval, share } from 'rxjs';
import { DayCountDown, splitDays } from '../core/util/count-down';

const SECOND_MS = 1000;

/** Shared by all countdowns, since a long cart has dozens of them. */
const everySecond$ = interval(SECOND_MS).pipe(share());

/**
 * Base class of countdown components. Reads the clock each second, since timers stop while the phone sleeps. Renders only
 * itself, not the whole page.
 */
@Directive({ host: { role: 'timer' } })
export abstract class CountdownBase {
  /** In milliseconds, as `Date.now()`. */
  @Input() endTime = 0;
  /** Seconds that are shown after the end. Not 0 by default, since an expired offer can still be opened. */
  @Input() lastSecond = 1;
  @Output() readonly finished = new EventEmitter<void>();

  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private reportedEndTime = 0;

  constructor() {
    this.zone.runOutsideAngular(() => everySecond$.pipe(takeUntilDestroyed()).subscribe(() => this.tick()));
  }

  get remaining(): DayCountDown {
    return splitDays(Math.max(this.lastSecond, Math.round((this.endTime - Date.now()) / SECOND_MS)));
  }

  /**
   * Renders the remaining time, and emits `finished` once for each `endTime` that is reached. Waits for a second more, since
   * servers cut the remaining time to whole seconds, and would send the old price again.
   */
  private tick(): void {
    this.changeDetector.detectChanges();
    const { endTime, reportedEndTime } = this;
    if (endTime === reportedEndTime || endTime + SECOND_MS > Date.now()) return;
    this.reportedEndTime = endTime;
    if (this.finished.observed) this.zone.run(() => this.finished.emit());
  }
}
