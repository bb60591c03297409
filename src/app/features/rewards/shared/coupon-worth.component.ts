import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';

export const isMoreThanZero = (text: string | number): boolean => /[1-9]/.test(String(text));

/** Returns the word for "off" on a coupon. Spanish coupons have the English one. */
export const offText = (): string => (ClientInfo.instance.lang === 'es' ? 'OFF' : 'OFF'.zvtranslate());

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
        ><small>{{ signAndNumber[0] }}</small
        ><wbr />{{ signAndNumber[1] }}</b
      >
    }
    @if (remaining || (isGiftCard && remaining === 0)) {
      <span
        >{{ 'Remaining Balance:' | zvtranslate }} <i>{{ remaining }}</i></span
      >
    }
  `,
  host: { class: 'worth' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CouponWorthComponent {
  /** Formatted value. */
  @Input() amount?: string | number;
  @Input() percent?: number;
  @Input() isGiftCard = false;
  @Input() remaining?: string | number;

  get off(): string {
    return offText();
  }

  /** The amount, split before the first digit, because the currency sign is shown smaller. */
  get signAndNumber(): string[] {
    return /^(\D*)(.*)$/s.exec(String(this.amount ?? ''))!.slice(1);
  }
}
