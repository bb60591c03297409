import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { Language } from '../../../core/languages';
import { InviteActivity, InviteReward, OthersReward } from '../../../core/records/invite';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { CommonUtils } from '../../../core/util/common-utils';
import { copyText } from '../../../platform/clipboard';
import { platformName } from '../../../platform/device';
import { BasePage } from '../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
import { PictureCaptionComponent } from '../picture-caption/picture-caption.component';
import { INVITE_TEXTS, InviteTexts } from './invite-texts';
import { SHARE_TARGETS, ShareTarget } from './shares';
import { TickerComponent } from './ticker.component';

@Component({
  selector: 'app-invite-user',
  imports: [...PAGE_IMPORTS, TickerComponent, PictureCaptionComponent],
  templateUrl: './invite-user.page.html',
  styleUrl: './invite-user.page.css',
})
export class InviteUserPage extends BasePage {
  readonly shareTargets = SHARE_TARGETS;
  /** Rewards of other customers, without incomplete records. */
  otherRewards: OthersReward[] = [];
  readonly activity = new RecordLoader<InviteActivity>(
    () => this.customerRest.getInviteActivity(),
    ({ otherInviteData }) =>
      (this.otherRewards = (otherInviteData ?? []).filter((row) => row.userName && row.integral)),
  );
  /** Picture at the top of the page. If it is missing, the app's own is shown. */
  readonly titleImg = new RecordLoader(() => this.customerRest.getOldWithNewImg());

  private readonly customerRest = inject(CustomerRest);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
  }

  ionViewWillEnter(): void {
    this.load('refresh');
  }

  get texts(): InviteTexts {
    return INVITE_TEXTS[this.clientInfo.lang as Language] ?? INVITE_TEXTS.en;
  }

  get maxFriends(): number {
    return this.activity.value?.inviteActivity?.maxNumber ?? 0;
  }

  /** Highest possible reward, in US dollars. */
  get maxGetCouponAmount(): number {
    return this.activity.value?.integrals ?? 0;
  }

  /** Rewards by number of friends, without incomplete records. */
  get inviteRules(): InviteReward[] | undefined {
    return this.activity.value?.inviteActivity?.inviteData?.filter(({ number, integral }) => number && integral);
  }

  get shareUrl(): string | undefined {
    const code = this.activity.value?.encCustomerId;
    if (!code) return undefined;
    const appSource = platformName() === 'android' ? 2 : 3;
    // `mRiUTgBRAfo` is the id of the inviting customer, `appSource` the platform
    return `${CommonUtils.getSiteWeb()}/NewUsers.html?mRiUTgBRAfo=${encodeURIComponent(code)}&appSource=${appSource}`;
  }

  load(reason: LoadReason): void {
    this.activity.load(reason);
    this.titleImg.load(reason);
  }

  /** Returns the condition of a reward, such as "2 friends order and pay". */
  friendsText({ number }: InviteReward): string {
    const { oneFriend, severalFriends } = this.texts;
    return (number === 1 ? oneFriend : severalFriends).format(number);
  }

  /** Returns a text such as "100 points", or "another 100 points" from the second reward on. */
  pointsText({ integral }: InviteReward, index: number): string {
    const { points, furtherPoints } = this.texts;
    return (index ? furtherPoints : points).format(integral);
  }

  /** Copies the invitation link, and confirms that by a toast. */
  copyText(): void {
    copyText(this.shareUrl!).then(
      () => this.toasts.show('Copy succeeded'),
      // the customer can still copy the link from its field
      () => undefined,
    );
  }

  share({ open }: ShareTarget): void {
    open(this.shareUrl!);
  }

  toPoints(): void {
    void this.navCtrl.navigateForward('point');
  }

  /** Opens the contact page, not the help centre. */
  toHelpCenter(): void {
    void this.navCtrl.navigateForward('contact-us');
  }
}

/** Routes of the page. */
export const InviteUserPageModule: Routes = [{ path: '', component: InviteUserPage }];
