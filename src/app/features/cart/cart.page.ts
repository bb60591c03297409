import { Component, ElementRef, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { takeUntil } from 'rxjs';
import { CartLine, NewCartData } from '../../core/records/cart';
import { ProductRest } from '../../core/rest/product-rest';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { AppEvent } from '../../core/session/event-bus';
import { openSignIn } from '../../core/session/sign-in-opener';
import { PageType } from '../../core/tracking/codes';
import { reportLoadTime } from '../../core/tracking/report-load-time';
import { openPage } from '../../core/util/open-page';
import { RouteHistoryService } from '../../core/util/route-history.service';
import { BasePage } from '../../shared/base/base-page';
import { AddToCartService } from '../../shared/cart/add-to-cart.service';
import { FloatingButtonsComponent } from '../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../shared/floating-buttons/page-buttons.directive';
import { onTabReturn } from '../../shared/on-tab-return';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { RecordLoader } from '../../shared/record-loader';
import { SkipLinkComponent } from '../../shared/skip-link/skip-link.component';
import { LoadReason } from '../../shared/stale-data-policy';
import { LikeProductListComponent } from '../catalogue/shared/like-product-list.component';
import { ProductActions } from '../catalogue/shared/product-actions.service';
import { RowSkeletonComponent } from '../catalogue/shared/row-skeleton.component';
import { WishHeart } from '../wish-lists/shared/wish-heart.service';
import { CartAmountDue } from './cart-amount-due.service';
import { CartContent } from './cart-content.service';
import { CartFootComponent } from './cart-foot.component';
import { CartGift } from './cart-gift.service';
import { CartQuantities } from './cart-quantities.service';
import { CartRecommendationsComponent } from './cart-recommendations.component';
import { CartRemoval } from './cart-removal.service';
import { CartSelection } from './cart-selection.service';
import { CartToolsComponent } from './cart-tools.component';
import { unfilteredView } from './cart-view';
import { ZvCashCouponPage } from './coupon-cash/zv-cash-coupon.component';
import { GiftRowComponent } from './gift/gift-row.component';
import { OverStockInfo } from './lines/cart-line.component';
import { ProductListCartPage } from './lines/product-list-cart.component';

/** The cart, as a tab and as a page of its own. */
@Component({
  selector: 'app-cart',
  imports: [
    ...PAGE_IMPORTS,
    CartFootComponent,
    CartRecommendationsComponent,
    CartToolsComponent,
    GiftRowComponent,
    IonRefresher,
    IonRefresherContent,
    LikeProductListComponent,
    FloatingButtonsComponent,
    PageButtonsDirective,
    SkipLinkComponent,
    ProductListCartPage,
    RowSkeletonComponent,
    ZvCashCouponPage,
  ],
  providers: [CartContent, CartAmountDue, CartGift, CartRemoval],
  templateUrl: './cart.page.html',
  styleUrl: './cart.page.css',
})
export class CartPage extends BasePage {
  readonly content = inject(CartContent);
  readonly due = inject(CartAmountDue);
  readonly removal = inject(CartRemoval);
  readonly actions = inject(ProductActions);
  readonly recommendations = new RecordLoader<NewCartData>(() =>
    this.productRest.newCartData(this.content.products.flatMap(({ base }) => base.id ?? [])),
  );

  readonly couponTip =
    '<b>Use coupon:</b> <u>Sign in</u> your Zorvani account to see if youhave coupons can be applied to save money.';
  readonly cashTip =
    '<b>Use Cash:</b> <u>Sign in</u> your Zorvani account to see if you havecash can be applied to save money.';

  private readonly route = inject(ActivatedRoute).snapshot;
  /** A tab has no way back. */
  readonly hideBack = !!this.route.data['tab'];
  /** Only the first lines show, though more are there. */
  isFolded = false;
  /** What all lines have in common. */
  overStockInfo: OverStockInfo = {};
  /** Each visit begins the list below an empty cart anew. */
  visitKeys = [{}];

  private readonly cartRest = inject(ShoppingCartRest);
  private readonly productRest = inject(ProductRest);
  private readonly quantities = inject(CartQuantities);
  private readonly ticks = inject(CartSelection);
  private readonly wishHeart = inject(WishHeart);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** When the cart was started, until it is there: only that is measured. */
  private startTime?: number;
  /** The next lines that arrive bring other recommendations. */
  private isNew = true;
  private hasBeenSeen = false;
  /** She comes from the checkout or from a payment. */
  private hasOrdered = false;

  constructor() {
    super();
    this.analytics.setScreenName('Shopping Cart');
    this.listen(AppEvent.Cart_Reload, () => {
      // an order has taken all that was ticked: the next one begins afresh
      if (!this.clientInfo.checkedItemIds?.length) this.ticks.selectAll();
      this.initCart();
    });
    this.onSessionChange(() => this.initCart());
    onTabReturn(() => this.comeBack());
    inject(RouteHistoryService)
      .visited$.pipe(takeUntil(this.destroy$))
      .subscribe((url) => {
        if (!/^\/(tabs\/)?cart/.test(url)) this.hasOrdered = /check-out|\/payment/.test(url);
      });
    this.content.loaded$.pipe(takeUntil(this.destroy$)).subscribe(() => this.arrived());
    this.quantities.settled$.pipe(takeUntil(this.destroy$)).subscribe(({ id, qty }) => {
      this.content.setLine(id, { qty });
      if (!this.quantities.isPending) this.follow();
    });
    inject(AddToCartService)
      .added$.pipe(takeUntil(this.destroy$))
      .subscribe(() => this.follow());
    // the checkout sends back those whose goods can't travel together
    if (this.route.queryParams['isCheckOut']) this.content.view = { ...unfilteredView, tab: 'Limite' };
    this.startTime = Date.now();
    this.content.load('replace');
    this.logView();
  }

  get isEmpty(): boolean {
    return !!this.content.info && !this.content.total;
  }

  /** How many lines show when the others are folded away. */
  get foldedLineCount(): number {
    return this.content.page?.zvPageData?.size ?? Infinity;
  }

  get isZvShowLess(): boolean {
    const { products, hasNextPage } = this.content;
    return !this.isFolded && !hasNextPage && products.length > this.foldedLineCount;
  }

  ionViewWillEnter(): void {
    this.removal.showDeleteSuccess = false;
    this.content.dropOutdatedEmptyCart();
    this.visitKeys = [{}];
    if (this.hasBeenSeen) this.comeBack();
    this.hasBeenSeen = true;
  }

  doRefresh(refresher: HTMLIonRefresherElement): void {
    void refresher.complete();
    this.load('pull-to-refresh');
  }

  /** From its first page, with other recommendations. */
  load(why: LoadReason): void {
    this.startTime = undefined;
    this.isNew = true;
    this.content.load(why, false, true);
  }

  viewMore(): void {
    if (this.isFolded) this.isFolded = false;
    else void this.content.loadZvNextProduct();
  }

  clickRemoveAll(): void {
    // what goes is in sight
    this.isFolded = false;
    void this.removal.delete();
  }

  async toAddWishList({ base }: CartLine): Promise<void> {
    if (!(await this.wishHeart.openWishLists([base.id], true))) return;
    this.productRest.getWishIdNames(base.id).subscribe({
      next: ({ data: wishIdNames }) => {
        const line = this.content.findLine(base.id);
        if (line) this.content.setLine(line.id, { wishIdNames });
      },
      error: () => undefined,
    });
  }

  cartLogin(): void {
    void openSignIn(this.modalCtrl, { isLogin: true });
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  toRecycleBin(): void {
    openPage(this.navCtrl, '/recycle-bin', { type: 1 });
  }

  /** Something has changed. Who doesn't see the cart gets it anew when they come back. */
  private follow(): void {
    if (this.page.closest('.ion-page-hidden')) this.content.dropIfReloadFails();
    else this.content.load('invalidated');
  }

  /** There may be other goods in it by now. */
  private comeBack(): void {
    if (this.hasOrdered) this.load('refresh');
    else this.content.load('refresh');
    this.hasOrdered = false;
  }

  private initCart(): void {
    this.startTime = Date.now();
    this.isNew = true;
    this.recommendations.clear();
    this.content.reloadForSession();
    this.due.reset();
  }

  private arrived(): void {
    const { info, statistic } = this.content;
    const rules: OverStockInfo = {
      bigOrderDiscount: statistic?.orderDiscount,
      overStockTip: info?.shoppingCartOverStockBuyingTips,
      overStockDays: info?.overStockBuyingDaysOfInventory,
    };
    // the same object for the same rules, or every line would be drawn anew
    if (JSON.stringify(rules) !== JSON.stringify(this.overStockInfo)) this.overStockInfo = rules;
    // the lines behind it have gone, or come only with the next page
    if (this.content.products.length <= this.foldedLineCount) this.isFolded = false;
    if (this.isNew) this.recommendations.load('refresh');
    if (this.startTime) reportLoadTime(PageType.CartPage, Date.now() - this.startTime);
    this.isNew = false;
    this.startTime = undefined;
  }

  private logView(): void {
    const { currencyId } = this.clientInfo;
    this.cartRest.getFbData({ currencyId }).subscribe({
      next: ({ total }) => total > 0 && this.analytics.logEvent('view_cart', { value: total, currency: 'USD' }),
      error: () => undefined,
    });
  }
}

export const CartPageModule: Routes = [{ path: '', component: CartPage }];
