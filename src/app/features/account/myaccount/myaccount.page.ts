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

/** Names of the member levels, by id. */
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

/** The customer's account: member level, VIP discount, and links to orders, coupons and the like. */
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
    (info) => this.onInfoLoaded(info),
  );
  /** Whether the page is inside the tabs. */
  readonly isTab = !!inject(ActivatedRoute).snapshot.data['tab'];
  /** Each visit puts a new object here. This recreates the member cards, with the first one in front. */
  visitKeys: object[] = [];
  /** Whether to show the VIP notice. False until the account data are reloaded, since it may be outdated. */
  hasNotice = false;

  private readonly customerRest = inject(CustomerRest);
  private readonly camera = inject(CameraOpener);
  @ViewChild(IonContent) private readonly content?: IonContent;
  @ViewChild(LikeProductListComponent) private readonly recommendations?: LikeProductListComponent;

  constructor() {
    super();
    this.analytics.setScreenName('MyAccount');
    this.onSessionChange(() => this.load('session-changed'));
    // the page that was open above the tabs may have changed the numbers
    onTabReturn(() => this.refreshUnlessLoading());
  }

  get isVip(): boolean {
    return isVip(this.accountHomeInfo.value?.customerVipInfo);
  }

  get getCustomerLevel(): string {
    return LEVELS[this.clientInfo.customer?.rating?.id ?? -1] ?? '';
  }

  /** Full name of the customer. */
  get toName(): string {
    const { firstName, lastName } = this.clientInfo.customer ?? {};
    return [firstName, lastName].filter(Boolean).join(' ');
  }

  /** Badge with the number of unread messages. */
  get messages(): string | undefined {
    const { unreadMsgNum } = this.clientInfo;
    // the server may send no number
    if (!(unreadMsgNum > 0)) return undefined;
    return unreadMsgNum > 99 ? '99+' : String(unreadMsgNum);
  }

  /**
   * Reloads account data and recommendations, hides the VIP notice meanwhile, and shows the top and the first member card.
   */
  ionViewWillEnter(): void {
    this.refreshUnlessLoading();
    this.hasNotice = false;
    this.visitKeys = [{}];
    this.recommendations?.pager.keepOnlyFirstPage();
    this.recommendations?.pager.reload('refresh');
    void this.content?.scrollToTop();
  }

  /** Loads the account data. For visitors, removes it. */
  load(reason: LoadReason): void {
    if (this.clientInfo.isLogin()) this.accountHomeInfo.load(reason);
    else this.accountHomeInfo.clear();
  }

  /** Opens the search by photo. */
  openMenu(): void {
    void this.camera.openPhotoSearch();
  }

  go(path: string): void {
    void this.navCtrl.navigateForward(path);
  }

  private refreshUnlessLoading(): void {
    if (!this.accountHomeInfo.loading) this.load('refresh');
  }

  /**
   * Updates the VIP notice, and the data of the customer that the whole app uses. If the customer has changed or signed out
   * meanwhile, clears the loaded data instead.
   */
  private onInfoLoaded({
    customer = this.clientInfo.customer,
    messagesQty,
    vipNotificationType,
  }: AccountHomeInfo): void {
    // a response that arrives after a sign-out must not sign the customer in again
    if (!customer || customer.id !== this.clientInfo.customerId) return this.accountHomeInfo.clear();
    this.hasNotice = vipNotificationType !== VipNotice.None;
    this.clientInfo.customer = customer;
    this.clientInfo.unreadMsgNum = messagesQty;
  }
}

export const MyaccountModule: Routes = [{ path: '', component: MyaccountPage }];
