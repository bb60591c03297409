import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { CountdownBase } from '../../../shared/countdown';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

/** Time left to pay the order. Shows nothing when it is over. */
@Component({
  selector: 'app-pay-clock',
  imports: [ZvTranslatePipe],
  template: `
    @if (endTime > now) {
      <span class="zv-clock">{{ hours }}:{{ remaining.m1 + remaining.m2 }}:{{ remaining.s1 + remaining.s2 }}</span>
      {{ 'please make the payment in time.' | zvtranslate }}
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PayClockComponent extends CountdownBase {
  /** Time that was left when the order was loaded. */
  @Input({ required: true }) set seconds(seconds: number) {
    this.endTime = Date.now() + seconds * 1000;
  }

  get now(): number {
    return Date.now();
  }

  get hours(): string {
    const { day, h1, h2 } = this.remaining;
    return String(day * 24 + Number(h1 + h2)).padStart(2, '0');
  }
}
