import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { CouponOption } from '../../../core/records/coupon';
import { AppSharedModule } from '../../../shared/app-shared';
import { offText } from './amounts';
import { isGiftCard } from './coupon-selection';

@Component({
  selector: 'app-coupon-option',
  imports: [AppSharedModule],
  templateUrl: './coupon-option.component.html',
  styleUrl: './coupon-option.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CouponOptionComponent {
  @Input({ required: true }) option!: CouponOption;
  /** Separate from `option`, because Angular doesn't notice when `option.checked` changes. */
  @Input({ required: true }) checked!: boolean;
  @Output() readonly tapped = new EventEmitter<void>();

  get isGiftCard(): boolean {
    return isGiftCard(this.option);
  }

  get off(): string {
    return offText();
  }
}
