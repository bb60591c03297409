import { ChangeDetectorRef, Directive, inject, Input, NgZone, OnDestroy } from '@angular/core';
import { DayCountDown, splitDays } from '../core/util/count-down';

const SECOND = 1000;

/** All clocks of the app tick together: a long cart has dozens of them. */
const clocks = new Set<ChangeDetectorRef>();
let ticking: ReturnType<typeof setInterval> | undefined;

/** Counts down to a moment, since a phone that sleeps doesn't count. It draws itself each second, and nothing else. */
@Directive({ host: { role: 'timer' } })
export abstract class Clock implements OnDestroy {
  /** A moment of this phone's clock. */
  @Input() end = 0;

  private readonly changes = inject(ChangeDetectorRef);

  constructor() {
    clocks.add(this.changes);
    ticking ??= inject(NgZone).runOutsideAngular(() => setInterval(tick, SECOND));
  }

  get left(): DayCountDown {
    return splitDays(Math.max(0, Math.round((this.end - Date.now()) / SECOND)));
  }

  ngOnDestroy(): void {
    clocks.delete(this.changes);
    if (clocks.size) return;
    clearInterval(ticking);
    ticking = undefined;
  }
}

function tick(): void {
  for (const changes of clocks) changes.detectChanges();
}
