import { ChangeDetectorRef, Directive, EventEmitter, inject, Input, NgZone, OnDestroy, Output } from '@angular/core';
import { DayCountDown, splitDays } from '../core/util/count-down';

const SECOND_MS = 1000;

/** Countdowns share one interval, since a long cart has dozens of them. */
const countdowns = new Set<CountdownBase>();
let interval: ReturnType<typeof setInterval> | undefined;

/**
 * Base class of countdown components. Reads the clock each second, since timers stop while the phone sleeps. Renders only
 * itself, not the whole page.
 */
@Directive({ host: { role: 'timer' } })
export abstract class CountdownBase implements OnDestroy {
  /** In milliseconds, as `Date.now()`. */
  @Input() endTime = 0;
  @Output() readonly finished = new EventEmitter<void>();

  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private reportedEndTime = 0;

  constructor() {
    countdowns.add(this);
    interval ??= this.zone.runOutsideAngular(() => setInterval(tickAll, SECOND_MS));
  }

  get remaining(): DayCountDown {
    return splitDays(Math.max(0, Math.round((this.endTime - Date.now()) / SECOND_MS)));
  }

  /** Renders the remaining time, and emits `finished` once for each `endTime` that is reached. */
  tick(): void {
    this.changeDetector.detectChanges();
    const { endTime, reportedEndTime } = this;
    if (endTime === reportedEndTime || endTime > Date.now()) return;
    this.reportedEndTime = endTime;
    if (this.finished.observed) this.zone.run(() => this.finished.emit());
  }

  /** Stops this countdown. After the last countdown, also stops the shared interval. */
  ngOnDestroy(): void {
    countdowns.delete(this);
    if (countdowns.size) return;
    clearInterval(interval);
    interval = undefined;
  }
}

function tickAll(): void {
  for (const countdown of countdowns) countdown.tick();
}
