import { Component, inject, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { AccountHomeInfo } from '../../../core/records/account-home';
import { VipNotice } from '../../../core/records/vip';
import { CustomerRest } from '../../../core/rest/customer-rest';
import { BasePage } from '../../../shared/base/base-page';
import { CameraOpener } from '../../../shared/camera/camera-opener.service';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { onTabReturn } from '../../../shared/on-tab-return';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { SignInPromptComponent } from '../../../shared/sign-in-prompt/sign-in-prompt.component';
import { LoadReason } from '../../../shared/stale-data-policy';
import { isVip } from '../../../shared/vip-levels';
import { LikeProductListComponent } from '../../catalogue/shared/like-product-list.component';
import { AccountLinksComponent } from './account-links.component';
import { EarlyUpgradeComponent } from './early-upgrade.component';
import { MemberCardsComponent } from './member-cards.component';
import { VipNoticeComponent } from './vip-notice.component';

/** Names of the member levels by their id. */
const LEVELS = [
  'Iron',
  'Bronze',
  'Silver',
  'Gold',
  'Platinum',
  'Diamond',
  'Super',
  'Grand',
  'Grand',
  'Top',
  'Top',
  'Top',
];

/** The customer's own place in the app: where they stand, what is under way, and the ways to all that is theirs. */
@Component({
  selector: 'app-myaccount',
  imports: [
    ...PAGE_IMPORTS,
    AccountLinksComponent,
    EarlyUpgradeComponent,
    FloatingButtonsComponent,
    LikeProductListComponent,
    MemberCardsComponent,
    PageButtonsDirective,
    SignInPromptComponent,
    VipNoticeComponent,
  ],
  templateUrl: './myaccount.page.html',
  styleUrl: './myaccount.page.css',
})
export class MyaccountPage extends BasePage {
  readonly accountHomeInfo = new RecordLoader<AccountHomeInfo>(
    () => this.customerRest.getAccountHomeInfo(),
    (info) => this.take(info),
  );
  /** The same page also opens above the tabs. */
  readonly isTab = !!inject(ActivatedRoute).snapshot.data['tab'];
  /** Each visit begins the cards anew. */
  visitKeys: object[] = [];
  /** The VIP notice is of this visit. */
  hasNotice = false;

  private readonly customerRest = inject(CustomerRest);
  private readonly camera = inject(CameraOpener);
  @ViewChild(IonContent) private readonly content?: IonContent;
  @ViewChild(LikeProductListComponent) private readonly likes?: LikeProductListComponent;

  constructor() {
    super();
    this.analytics.setScreenName('MyAccount');
    this.onSessionChange(() => this.load('session-changed'));
    // what lay above the tabs may have changed the figures
    onTabReturn(() => this.refreshOnce());
  }

  get isVip(): boolean {
    return isVip(this.accountHomeInfo.value?.customerVipInfo);
  }

  get getCustomerLevel(): string {
    return LEVELS[this.clientInfo.customer?.rating?.id ?? -1] ?? '';
  }

  get toName(): string {
    const { firstName, lastName } = this.clientInfo.customer ?? {};
    return [firstName, lastName].filter(Boolean).join(' ');
  }

  get messages(): string | undefined {
    const { unreadMsgNum } = this.clientInfo;
    // the shop may have counted none
    if (!(unreadMsgNum > 0)) return undefined;
    return unreadMsgNum > 99 ? '99+' : String(unreadMsgNum);
  }

  ionViewWillEnter(): void {
    this.refreshOnce();
    this.hasNotice = false;
    this.visitKeys = [{}];
    this.likes?.pager.keepOnlyFirstPage();
    this.likes?.pager.reload('refresh');
    void this.content?.scrollToTop();
  }

  load(why: LoadReason): void {
    if (this.clientInfo.isLogin()) this.accountHomeInfo.load(why);
    else this.accountHomeInfo.clear();
  }

  openMenu(): void {
    void this.camera.openPhotoSearch();
  }

  go(path: string): void {
    void this.navCtrl.navigateForward(path);
  }

  /** For another customer the figures are on their way already. */
  private refreshOnce(): void {
    if (!this.accountHomeInfo.loading) this.load('refresh');
  }

  private take({ customer = this.clientInfo.customer, messagesQty, vipNotificationType }: AccountHomeInfo): void {
    // an answer that comes after a sign-out must not sign the customer in again
    if (!customer || customer.id !== this.clientInfo.customerId) return this.accountHomeInfo.clear();
    this.hasNotice = vipNotificationType !== VipNotice.None;
    this.clientInfo.customer = customer;
    this.clientInfo.unreadMsgNum = messagesQty;
  }
}

export const MyaccountModule: Routes = [{ path: '', component: MyaccountPage }];
