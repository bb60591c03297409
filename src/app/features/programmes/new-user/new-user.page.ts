import { Component, ElementRef, inject, OnInit, TemplateRef, ViewChild } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { map } from 'rxjs';
import { Language } from '../../../core/languages';
import { NewUserInfo } from '../../../core/records/new-user';
import { ProductCard } from '../../../core/records/product-card';
import { IndexRest } from '../../../core/rest/index-rest';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { HelpPage, openHelpPage } from '../../../core/util/help-page';
import { BasePage } from '../../../shared/base/base-page';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { scrollToCentre } from '../../../shared/scroll-to-centre';
import { LoadReason } from '../../../shared/stale-data-policy';
import { ProductListGridComponent } from '../../catalogue/shared/product-grid/product-list-grid.component';
import { ProductSkeletonComponent } from '../../catalogue/shared/product-skeleton.component';
import { ProductPager } from '../../catalogue/shared/products/product-pager';
import { BenefitsComponent } from './benefits.component';
import { HotPicksComponent } from './hot-picks.component';
import { FREE_SHIPPING_COUNTRY_TEXTS, OFFER_RULES } from './new-user-texts';

/** Promises of the shop, with the help page that explains them. Without a help page, a tap opens the form for a ticket. */
const PROMISES: { name: string; icon: string; help?: HelpPage }[] = [
  { name: 'Secure Payment', icon: 'shield-checkmark-outline', help: 'payment' },
  { name: 'Worldwide Delivery', icon: 'globe-outline', help: 'delivery' },
  { name: 'Zorva On-Time Service', icon: 'time-outline', help: 'onTimePromise' },
  { name: 'Reliable After-sales Support', icon: 'headset-outline' },
];

const FREE_SHIPPING_CONDITIONS = [
  'The subtotal of your items must be at least US$69.',
  'If your first order is below US$69, the offer is lost.',
  'The shipping weight may be 2,000 g at most. Weight above 2 kg is charged as additional weight, at a rate per kilogram that depends on the shipping method.',
  'Items with shipping restrictions that are sent separately count as another order.',
  'The free shipping method cannot be chosen: we pick it for you.',
  'You may choose another method at your own cost.',
  'The actual shipping time depends on the method.',
];

@Component({
  selector: 'app-new-user',
  imports: [...PAGE_IMPORTS, BenefitsComponent, HotPicksComponent, ProductSkeletonComponent, ProductListGridComponent],
  templateUrl: './new-user.page.html',
  styleUrl: './new-user.page.css',
})
export class NewUserPage extends BasePage implements OnInit {
  /** Names of the tabs. */
  readonly slogans = ['Free Shipping', 'Various Membership Benefits', 'Hot Picks For You'];
  /** Values of the coupons in US dollars. */
  readonly coupons = [5, 8, 15, 25];
  readonly promises = PROMISES;
  readonly conditions = FREE_SHIPPING_CONDITIONS;
  /** Index of the selected tab. */
  showType = 0;

  readonly info = new RecordLoader<NewUserInfo>(
    () => this.indexRest.newUserOther(),
    ({ newCustomerProducts, freeGift }) => {
      // otherwise a VIP would see the usual price of a free sample
      for (const sample of freeGift ?? []) sample.isFreeProduct = !sample.price?.now;
      this.dealsLoadedAt = Date.now();
      if (newCustomerProducts?.length) this.recommend.reload('first-load');
    },
  );
  dealsLoadedAt = 0;
  readonly hotCategory = new RecordLoader(() => this.indexRest.getHotCategory());
  /** Products with a discount on the first order. */
  readonly recommend = new ProductPager<ProductCard>((page) =>
    this.indexRest
      .getNewCustomerProducts(page, this.info.value?.newCustomerProducts ?? [])
      .pipe(map(readPage.fromPageData)),
  );

  private readonly indexRest = inject(IndexRest);
  @ViewChild(IonContent) private readonly content!: IonContent;
  @ViewChild('tabsTop') private readonly tabsTop!: ElementRef<HTMLElement>;
  @ViewChild('rules') private readonly rules!: TemplateRef<unknown>;
  @ViewChild('freeShipping') private readonly freeShipping!: TemplateRef<unknown>;

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
  }

  ngOnInit(): void {
    this.load('first-load');
  }

  get texts() {
    const lang = this.clientInfo.lang as Language;
    return {
      rules: OFFER_RULES[lang] ?? OFFER_RULES.en,
      freeShippingCountries: FREE_SHIPPING_COUNTRY_TEXTS[lang] ?? FREE_SHIPPING_COUNTRY_TEXTS.en,
    };
  }

  /** Whether to show the offers for a first order: to visitors, and to customers whose data shows no earlier purchase. */
  get mayHaveFirstOrder(): boolean {
    const { loginInfo, customer } = this.clientInfo;
    return !loginInfo || (!!customer && !customer.credit && !customer.rating?.id);
  }

  get isLoading(): boolean {
    return this.shownData.some(({ loading }) => loading);
  }

  get hasFailed(): boolean {
    return this.shownData.some(({ error }) => error);
  }

  /** Retries the failed requests of the selected tab. */
  retry(): void {
    for (const part of this.shownData) if (part.error) part.load('first-load');
  }

  /**
   * Loads all data. Empties the list `recommend`, which reloads after `info`, since `info` contains the ids of its products.
   * @param reason decides whether the other data may stay meanwhile
   */
  private load(reason: LoadReason): void {
    this.recommend.cancel();
    Object.assign(this.recommend, { rows: [], error: undefined });
    this.info.load(reason);
    this.hotCategory.load(reason);
  }

  /**
   * Selects a tab, and scrolls up to its beginning if necessary.
   * @param button the tapped button, which is scrolled to the centre of the tab bar
   */
  async switchover(index: number, button: HTMLElement): Promise<void> {
    this.showType = index;
    scrollToCentre(button);
    const scroller = await this.content.getScrollElement();
    const top = this.tabsTop.nativeElement.offsetTop;
    if (scroller.scrollTop > top) scroller.scrollTop = top;
  }

  /** Tracks the tap and opens the registration. Does nothing if the customer is signed in. */
  toReg(): void {
    const { clientInfo } = this;
    if (clientInfo.isLogin()) return;
    AppTracker.uploadTrackInfo({
      customerId: clientInfo.customerId,
      position: TrackPosition.NEWUSERCOUPON,
      type: TrackType.Click,
    });
    void openSignIn(this.modalCtrl, { isLogin: false });
  }

  /** Opens the form for a ticket, after a sign-in if necessary. */
  toTicket(): void {
    this.checkLogin(() => {
      if (this.clientInfo.isLogin()) void this.navCtrl.navigateForward('send-message-detail');
    });
  }

  toHelpPage(page: HelpPage): void {
    openHelpPage(page);
  }

  showRules(): void {
    this.openDialog('Rules', this.rules);
  }

  showFreeShipping(): void {
    this.openDialog('Attention:', this.freeShipping);
  }

  /** Data of the selected tab. Only the third tab shows categories. */
  private get shownData() {
    return this.showType === 2 ? [this.info, this.hotCategory] : [this.info];
  }

  private openDialog(title: string, template: TemplateRef<unknown>): void {
    void openGlobalModal(this.modalCtrl, { title: title.zvtranslate(), template, closeIconPosition: 'inner' });
  }
}

/** Routes of the page. */
export const NewUserPageModule: Routes = [{ path: '', component: NewUserPage }];
