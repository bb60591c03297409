import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';

/** Whether an amount that the shop has put into words is more than nothing. */
export const isMoreThanZero = (text: string | number): boolean => /[1-9]/.test(String(text));

/** Spanish customers read the English word on every coupon. */
export const offText = (): string => (ClientInfo.instance.lang === 'es' ? 'OFF' : 'OFF'.zvtranslate());

/** The stub of a coupon: what it takes off. Of a gift card also what is left. */
@Component({
  selector: 'app-coupon-worth',
  imports: [AppSharedModule],
  template: `
    @if (isGiftCard) {
      <span class="gift">{{ 'Gift Card' | zvtranslate }}</span>
    }
    @if (percent) {
      <b
        >{{ percent }}% <small>{{ off }}</small></b
      >
    } @else {
      <b
        ><small>{{ parts[0] }}</small
        ><wbr />{{ parts[1] }}</b
      >
    }
    @if (left || (isGiftCard && left === 0)) {
      <span
        >{{ 'Remaining Balance:' | zvtranslate }} <i>{{ left }}</i></span
      >
    }
  `,
  host: { class: 'worth' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CouponWorthComponent {
  /** As the shop or the customer's currency writes it. */
  @Input() amount?: string | number;
  @Input() percent?: number;
  @Input() isGiftCard = false;
  @Input() left?: string | number;

  get off(): string {
    return offText();
  }

  /** What stands before the first digit is small. */
  get parts(): string[] {
    return /^(\D*)(.*)$/s.exec(String(this.amount ?? ''))!.slice(1);
  }
}
