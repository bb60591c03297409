import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { toPercent } from '../../../core/money/multiply';
import { CustomerVipInfo } from '../../../core/records/vip';
import { AccountRest } from '../../../core/rest/account-rest';
import { BasePage } from '../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { VIP_1_MIN_USD, VIP_2_MIN_USD, vipGoalText, vipLevelToKeep } from '../../../shared/vip-levels';
import { PictureCaptionComponent } from '../picture-caption/picture-caption.component';
import { isLevelReached, progressWidth, usdToNextLevel } from './vip-progress';
import { EARLY_ACTIVATION_NOTE, VipRulesComponent } from './vip-rules.component';

/** Greetings by VIP level. */
const GREETINGS = [
  "Not a VIP yet? You're just one step away from unlocking exclusive perks and unbeatable shipping deals. Don't miss out!",
  "You're a VIP-1! Almost there—reach VIP-2 soon to unlock even more discounts and special offers!",
  "Congrats! You're a VIP-2! Keep it up and enjoy all your exclusive benefits!",
];

const LEVELS = [
  { name: 'Not Yet', percent: 0, about: 'For annual purchases under $5,000 (shipping included)' },
  { name: 'VIP-1', percent: 10, about: 'For annual purchases between $5,000 and $9,999 (shipping included)' },
  { name: 'VIP-2', percent: 20, about: 'For annual purchases of $10,000 or more (shipping included)' },
];

/** Each row: a feature, then the previous programme, VIP-1 and VIP-2. */
const COMPARISON = [
  ['Minimum Requirement', 'Orders over $349', 'No Minimum Required', 'No Minimum Required'],
  [
    'Stacking Rules',
    'Not combinable with regular shipping offers',
    'Extra 10% off on top of regular shipping discounts',
    'Extra 20% off on top of regular shipping discounts',
  ],
  ['Shipping Method', 'Not Selectable', 'Selectable', 'Selectable'],
];
const UPGRADE_CRITERIA = [
  'Spend US $5,000+ annually (including shipping) to unlock VIP-1',
  'Spend US $10,000+ annually (including shipping) to unlock VIP-2',
  '*Evaluated annually: from April 1 to March 31 of the following year',
];

@Component({
  selector: 'app-vip-user-info',
  imports: [...PAGE_IMPORTS, VipRulesComponent, PictureCaptionComponent],
  templateUrl: './vip-user-info.page.html',
  styleUrl: './vip-user-info.page.css',
})
export class VipUserInfoPage extends BasePage {
  readonly levels = LEVELS;
  readonly comparison = COMPARISON;
  readonly upgradeCriteria = UPGRADE_CRITERIA;
  readonly earlyActivationNote = EARLY_ACTIVATION_NOTE;
  readonly greetings = GREETINGS;
  readonly levelBadges = [
    { name: 'VIP-1', usd: VIP_1_MIN_USD },
    { name: 'VIP-2', usd: VIP_2_MIN_USD },
  ];
  readonly vipInfo = new RecordLoader<CustomerVipInfo>(() => this.accountRest.getVipInfo());

  readonly progressWidth = progressWidth;
  readonly isLevelReached = isLevelReached;
  readonly usdToNextLevel = usdToNextLevel;
  readonly levelToKeep = vipLevelToKeep;
  readonly vipGoal = vipGoalText;
  readonly percent = toPercent;

  private readonly accountRest = inject(AccountRest);

  constructor() {
    super();
    this.onSessionChange(() => this.vipInfo.load('session-changed'));
  }

  ionViewWillEnter(): void {
    this.vipInfo.load('refresh');
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('tabs/home');
  }
}

/** Routes of the page. */
export const VipUserInfoPageModule: Routes = [{ path: '', component: VipUserInfoPage }];
