import { ChangeDetectorRef, Directive, EventEmitter, inject, Input, NgZone, OnDestroy, Output } from '@angular/core';
import { DayCountDown, splitDays } from '../core/util/count-down';

const SECOND = 1000;

/** All clocks of the app tick together: a long cart has dozens of them. */
const clocks = new Set<Clock>();
let ticking: ReturnType<typeof setInterval> | undefined;

/** Counts down to a moment, since a phone that sleeps doesn't count. It draws itself each second, and nothing else. */
@Directive({ host: { role: 'timer' } })
export abstract class Clock implements OnDestroy {
  /** A moment of this phone's clock. */
  @Input() end = 0;
  /** That moment has come. */
  @Output() readonly over = new EventEmitter<void>();

  private readonly changes = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private told = 0;

  constructor() {
    clocks.add(this);
    ticking ??= this.zone.runOutsideAngular(() => setInterval(tick, SECOND));
  }

  get left(): DayCountDown {
    return splitDays(Math.max(0, Math.round((this.end - Date.now()) / SECOND)));
  }

  tick(): void {
    this.changes.detectChanges();
    const { end, told } = this;
    if (end === told || end > Date.now()) return;
    this.told = end;
    if (this.over.observed) this.zone.run(() => this.over.emit());
  }

  ngOnDestroy(): void {
    clocks.delete(this);
    if (clocks.size) return;
    clearInterval(ticking);
    ticking = undefined;
  }
}

function tick(): void {
  for (const clock of clocks) clock.tick();
}
