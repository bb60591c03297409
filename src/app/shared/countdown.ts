import { ChangeDetectorRef, Directive, EventEmitter, inject, Input, NgZone, OnDestroy, Output } from '@angular/core';
import { DayCountDown, splitDays } from '../core/util/count-down';

const SECOND_MS = 1000;

/** All clocks of the app tick together: a long cart has dozens of them. */
const clocks = new Set<Countdown>();
let ticking: ReturnType<typeof setInterval> | undefined;

/** Counts down to a moment, since a phone that sleeps doesn't count. It draws itself each second, and nothing else. */
@Directive({ host: { role: 'timer' } })
export abstract class Countdown implements OnDestroy {
  /** A moment of this phone's clock. */
  @Input() endTime = 0;
  /** That moment has come. */
  @Output() readonly finished = new EventEmitter<void>();

  private readonly changes = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private told = 0;

  constructor() {
    clocks.add(this);
    ticking ??= this.zone.runOutsideAngular(() => setInterval(tick, SECOND_MS));
  }

  get remaining(): DayCountDown {
    return splitDays(Math.max(0, Math.round((this.endTime - Date.now()) / SECOND_MS)));
  }

  tick(): void {
    this.changes.detectChanges();
    const { endTime: end, told } = this;
    if (end === told || end > Date.now()) return;
    this.told = end;
    if (this.finished.observed) this.zone.run(() => this.finished.emit());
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
