import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { Clock } from '../../../shared/clock';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

/** How long the shop waits for the payment. */
@Component({
  selector: 'app-pay-clock',
  imports: [ZvTranslatePipe],
  template: `
    @if (end > now) {
      <span class="zv-clock">{{ hours }}:{{ left.m1 + left.m2 }}:{{ left.s1 + left.s2 }}</span>
      {{ 'please make the payment in time.' | zvtranslate }}
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PayClockComponent extends Clock {
  /** Seconds left when they were told. */
  @Input({ required: true }) set seconds(seconds: number) {
    this.end = Date.now() + seconds * 1000;
  }

  get now(): number {
    return Date.now();
  }

  get hours(): string {
    const { day, h1, h2 } = this.left;
    return String(day * 24 + Number(h1 + h2)).padStart(2, '0');
  }
}
