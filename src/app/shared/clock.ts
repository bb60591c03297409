import { ChangeDetectorRef, Directive, inject, Input, NgZone, OnDestroy } from '@angular/core';
import { DayCountDown, splitDays } from '../core/util/count-down';

const SECOND = 1000;

/** Counts down to a moment, since a phone that sleeps doesn't count. It draws itself each second, and nothing else. */
@Directive({ host: { role: 'timer' } })
export abstract class Clock implements OnDestroy {
  /** A moment of this phone's clock. */
  @Input() end = 0;

  private readonly changes = inject(ChangeDetectorRef);
  private readonly tick = inject(NgZone).runOutsideAngular(() =>
    setInterval(() => this.changes.detectChanges(), SECOND),
  );

  get left(): DayCountDown {
    return splitDays(Math.max(0, Math.round((this.end - Date.now()) / SECOND)));
  }

  ngOnDestroy(): void {
    clearInterval(this.tick);
  }
}
