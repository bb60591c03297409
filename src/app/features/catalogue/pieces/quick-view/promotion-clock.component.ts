/*
 * Counts a promotion down from the seconds that its parent passes in. A change of that input fixes
 * the moment of the end, and every draw works out the rest from the current time, so a late or
 * missed tick costs no accuracy. An interval outside Angular's zone redraws this component alone
 * until it is destroyed.
 */
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  inject,
  Input,
  NgZone,
  OnChanges,
  OnDestroy,
} from '@angular/core';
import { DayCountDown, splitDays } from '../../../../core/util/count-down';
import { AppSharedModule } from '../../../../shared/app-shared';

const SECOND = 1000;

/** How long a promotion lasts. It draws itself each second, and nothing else of the screen. */
@Component({
  selector: 'app-promotion-clock',
  imports: [AppSharedModule],
  template: `
    <zv-icon class="s" name="time-outline" />
    {{ 'Ends in' | zvtranslate }}
    <b>{{ left.day }}</b>{{ ' Days ' | zvtranslate
    }}<b>{{ left.h1 + left.h2 }}:{{ left.m1 + left.m2 }}:{{ left.s1 + left.s2 }}</b>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--zv-1);
      font: var(--zv-small);
      font-variant-numeric: tabular-nums;
      color: var(--zv-ink-2);
    }
    b {
      color: var(--zv-ink);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'timer' },
})
export class PromotionClockComponent implements OnChanges, OnDestroy {
  /** Seconds left when they were told. */
  @Input({ required: true }) seconds!: number;

  private readonly changes = inject(ChangeDetectorRef);
  /** A moment, since a phone that sleeps doesn't count. */
  private end = 0;
  /**
   * Inside the zone each tick would set off change detection for the whole app. Outside it nothing
   * redraws by itself, hence the explicit detectChanges.
   */
  private readonly tick = inject(NgZone).runOutsideAngular(() =>
    setInterval(() => this.changes.detectChanges(), SECOND),
  );

  /**
   * Rounded, because ticks come a little late: of 90 seconds 88.996 are left at the first one,
   * which gives 89 and not 88. After the end it stays at zero.
   */
  get left(): DayCountDown {
    return splitDays(Math.max(0, Math.round((this.end - Date.now()) / SECOND)));
  }

  /**
   * Angular calls this only when the number differs from the last one: the same number passed
   * again doesn't restart the clock.
   */
  ngOnChanges(): void {
    this.end = Date.now() + this.seconds * SECOND;
  }

  /**
   * Otherwise the interval would go on drawing a destroyed view.
   */
  ngOnDestroy(): void {
    clearInterval(this.tick);
  }
}
