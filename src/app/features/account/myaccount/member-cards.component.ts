import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AccountHomeInfo } from '../../../core/records/account-home';
import { Customer } from '../../../core/records/session';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { hasNextVipLevel, isVip, levelToKeep, mayUpgradeEarly, vipGoalText } from '../../../shared/vip-levels';
import { percent, percentOff } from './percent';

/** From this member level on nobody counts what is missing for the next. */
const FIRST_LEVEL_WITHOUT_PROGRESS = 6;

/** How far the customer has come: one card for the member level, one for the VIP shipping discount. */
@Component({
  selector: 'app-member-cards',
  imports: [AppSharedModule, ZvCarouselComponent],
  templateUrl: './member-cards.component.html',
  styleUrl: './member-cards.component.css',
  host: { '(touchstart)': 'isTouched = true' },
})
export class MemberCardsComponent {
  @Input({ required: true }) customer!: Customer;
  /** Absent until the shop has answered. */
  @Input() info?: AccountHomeInfo;

  readonly cards = ['member', 'vip'] as const;
  readonly isVip = isVip;
  readonly levelToKeep = levelToKeep;
  readonly vipGoal = vipGoalText;
  readonly percent = percent;
  /** Whoever has touched the cards turns them by hand. */
  isTouched = false;

  private readonly navCtrl = inject(NavController);

  get itemDiscount(): number {
    return percentOff(this.customer.rating?.discount ?? 1);
  }

  get hasNextLevel(): boolean {
    return (this.customer.rating?.id ?? 0) < FIRST_LEVEL_WITHOUT_PROGRESS;
  }

  /** US dollars to the next member level. */
  get totalAmountPer(): number {
    const { nextRating, totalAmount = 0 } = this.info ?? {};
    return nextRating ? Math.max(0, nextRating.amount - totalAmount) : 0;
  }

  get hasNextVipLevel(): boolean {
    return hasNextVipLevel(this.info?.customerVipInfo);
  }

  get mayUpgradeEarly(): boolean {
    return mayUpgradeEarly(this.info?.customerVipInfo);
  }

  toHelp(): void {
    openHelpPage('memberLevels');
  }

  toVipInfo(): void {
    void this.navCtrl.navigateForward('vip-user-info');
  }
}
