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
import { Share, SHARES } from './shares';
import { TickerComponent } from './ticker.component';

/** The link by which a customer brings friends to the shop, what that has earned so far, and the terms. */
@Component({
  selector: 'app-invite-user',
  imports: [...PAGE_IMPORTS, TickerComponent, PictureCaptionComponent],
  templateUrl: './invite-user.page.html',
  styleUrl: './invite-user.page.css',
})
export class InviteUserPage extends BasePage {
  readonly shares = SHARES;
  /** Rewards of others, as far as the shop says whose and how much. */
  others: OthersReward[] = [];
  readonly activity = new RecordLoader<InviteActivity>(
    () => this.customerRest.getInviteActivity(),
    ({ otherInviteData }) => (this.others = (otherInviteData ?? []).filter((row) => row.userName && row.integral)),
  );
  /** The shop may have a picture for the page; else the app shows its own. */
  readonly titleImg = new RecordLoader(() => this.customerRest.getOldWithNewImg());

  private readonly customerRest = inject(CustomerRest);

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
  }

  /** Whoever has sent the link off may have brought friends meanwhile. */
  ionViewWillEnter(): void {
    this.load('refresh');
  }

  get texts(): InviteTexts {
    return INVITE_TEXTS[this.clientInfo.lang as Language] ?? INVITE_TEXTS.en;
  }

  get maxFriends(): number {
    return this.activity.value?.inviteActivity?.maxNumber ?? 0;
  }

  /** In US dollars. */
  get maxGetCouponAmount(): number {
    return this.activity.value?.integrals ?? 0;
  }

  get inviteRules(): InviteReward[] | undefined {
    return this.activity.value?.inviteActivity?.inviteData?.filter(({ number, integral }) => number && integral);
  }

  /** Only an answer of the shop makes a link. */
  get shareUrl(): string | undefined {
    const code = this.activity.value?.encCustomerId;
    if (!code) return undefined;
    const appSource = platformName() === 'android' ? 2 : 3;
    return `${CommonUtils.getSiteWeb()}/NewUsers.html?mRiUTgBRAfo=${encodeURIComponent(code)}&appSource=${appSource}`;
  }

  load(why: LoadReason): void {
    this.activity.load(why);
    this.titleImg.load(why);
  }

  friendsOf({ number }: InviteReward): string {
    const { friend, friends } = this.texts;
    return (number === 1 ? friend : friends).format(number);
  }

  pointsOf({ integral }: InviteReward, place: number): string {
    const { points, further } = this.texts;
    return (place ? further : points).format(integral);
  }

  copyText(): void {
    copyText(this.shareUrl!).then(
      () => this.toasts.show('Copy succeeded'),
      // the link stands in its field, to be copied by hand
      () => undefined,
    );
  }

  share({ open }: Share): void {
    open(this.shareUrl!);
  }

  toPoints(): void {
    void this.navCtrl.navigateForward('point');
  }

  toHelpCenter(): void {
    void this.navCtrl.navigateForward('contact-us');
  }
}

export const InviteUserPageModule: Routes = [{ path: '', component: InviteUserPage }];
