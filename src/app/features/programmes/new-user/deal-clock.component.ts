import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DayCountDown, splitDays } from '../../../core/util/count-down';
import { CountdownBase } from '../../../shared/countdown';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

/** Countdown to the end of a deal. Stops at one second, not at zero, because an ended deal can still be opened. */
@Component({
  selector: 'app-deal-clock',
  imports: [ZvTranslatePipe],
  template: `
    {{ 'END IN' | zvtranslate }}
    @let time = timeLeft;
    @if (time?.day) {
      <b>{{ time!.d1 + time!.d2 + time!.d3 + time!.d4 + time!.d5 + time!.d6 }}</b>
      {{ (time!.day === 1 ? ' Day ' : ' Days ') | zvtranslate }}
    }
    <span
      ><b>{{ time && time.h1 + time.h2 }}</b
      >:<b>{{ time && time.m1 + time.m2 }}</b
      >:<b>{{ time && time.s1 + time.s2 }}</b></span
    >
  `,
  styles: `
    :host {
      font: var(--zv-small);
      font-variant-numeric: tabular-nums;
      color: var(--zv-ink-2);
    }
    span {
      white-space: nowrap;
    }
    b {
      display: inline-block;
      min-width: 22px;
      margin: 2px 1px;
      padding: 2px 3px;
      border-radius: var(--zv-round-s);
      font-weight: 600;
      text-align: center;
      background: var(--zv-light);
      color: var(--zv-ink);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DealClockComponent extends CountdownBase {
  /** The remaining time, at least one second. Undefined if the end of the deal is unknown. */
  get timeLeft(): DayCountDown | undefined {
    if (!this.endTime) return undefined;
    return this.endTime > Date.now() + 1000 ? this.remaining : splitDays(1);
  }
}
