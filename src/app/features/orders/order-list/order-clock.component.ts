import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CountDown, splitHours } from '../../../core/util/count-down';
import { CountdownBase } from '../../../shared/countdown';

@Component({
  selector: 'app-order-clock',
  template: `
    @if (timeLeft; as left) {
      <span class="zv-clock">{{ left.h1 + left.h2 }}:{{ left.m1 + left.m2 }}:{{ left.s1 + left.s2 }}</span>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderClockComponent extends CountdownBase {
  get timeLeft(): CountDown | undefined {
    const seconds = Math.round((this.endTime - Date.now()) / 1000);
    return seconds > 0 ? splitHours(seconds) : undefined;
  }
}
