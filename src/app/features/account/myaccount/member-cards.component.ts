import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AccountHomeInfo } from '../../../core/records/account-home';
import { Customer } from '../../../core/records/session';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { hasVipGoal, isVip, mayUpgradeEarly, vipGoalText, vipLevelToKeep } from '../../../shared/vip-levels';
import { percent, percentOff } from './percent';

/** Id of the first member level that shows no distance to the next one. */
const FIRST_LEVEL_WITHOUT_PROGRESS = 6;

/** Two cards with the customer's progress: member level and VIP shipping discount. */
@Component({
  selector: 'app-member-cards',
  imports: [AppSharedModule, ZvCarouselComponent],
  templateUrl: './member-cards.component.html',
  styleUrl: './member-cards.component.css',
  host: { '(touchstart)': 'isTouched = true' },
})
export class MemberCardsComponent {
  @Input({ required: true }) customer!: Customer;
  /** Undefined until loaded. */
  @Input() info?: AccountHomeInfo;

  readonly cards = ['member', 'vip'] as const;
  readonly isVip = isVip;
  readonly levelToKeep = vipLevelToKeep;
  readonly vipGoal = vipGoalText;
  readonly percent = percent;
  /** After the first touch, the cards don't change automatically any more. */
  isTouched = false;

  private readonly navCtrl = inject(NavController);

  /** Discount of the member level, in percent. */
  get itemDiscount(): number {
    return percentOff(this.customer.rating?.discount ?? 1);
  }

  get showsDistanceToNextLevel(): boolean {
    return (this.customer.rating?.id ?? 0) < FIRST_LEVEL_WITHOUT_PROGRESS;
  }

  /** Amount to spend until the next member level, in US dollars. */
  get totalAmountPer(): number {
    const { nextRating, totalAmount = 0 } = this.info ?? {};
    return nextRating ? Math.max(0, nextRating.amount - totalAmount) : 0;
  }

  get hasVipGoal(): boolean {
    return hasVipGoal(this.info?.customerVipInfo);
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
