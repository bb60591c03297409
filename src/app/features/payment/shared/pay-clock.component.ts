import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { CountDown, splitHours } from '../../../core/util/count-down';
import { CountdownBase } from '../../../shared/countdown';

/** Time left to pay an order, followed by the content of the element. Shows nothing when the time is over. */
@Component({
  selector: 'app-pay-clock',
  template: `
    @if (timeLeft; as left) {
      <span class="zv-clock">{{ left.h1 + left.h2 }}:{{ left.m1 + left.m2 }}:{{ left.s1 + left.s2 }}</span>
      &ngsp;<ng-content />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PayClockComponent extends CountdownBase {
  /** Time that was left when the order was loaded. */
  @Input({ required: true }) set seconds(seconds: number | undefined) {
    this.endTime = Date.now() + (seconds ?? 0) * 1000;
  }

  get timeLeft(): CountDown | undefined {
    const seconds = Math.round((this.endTime - Date.now()) / 1000);
    return seconds > 0 ? splitHours(seconds) : undefined;
  }
}
