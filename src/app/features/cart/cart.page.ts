import { Component, ElementRef, inject, ViewChild } from '@angular/core';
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
import { noFilters } from './cart-filters';
import { CartFootComponent } from './cart-foot.component';
import { CartGift } from './cart-gift.service';
import { CartQuantities } from './cart-quantities.service';
import { CartRecommendationsComponent } from './cart-recommendations.component';
import { CartRemoval } from './cart-removal.service';
import { CartSelection } from './cart-selection.service';
import { CartToolsComponent } from './cart-tools.component';
import { ZvCashCouponPage } from './coupon-cash/zv-cash-coupon.component';
import { GiftRowComponent } from './gift/gift-row.component';
import { CommonLineData } from './lines/cart-line.component';
import { ProductListCartPage } from './lines/product-list-cart.component';

/** The cart, shown as a tab and as a separate page. */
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
  @ViewChild(ZvCashCouponPage) set couponSelector(selector: ZvCashCouponPage | undefined) {
    this.due.couponLoader = selector?.options;
  }

  readonly content = inject(CartContent);
  readonly due = inject(CartAmountDue);
  readonly removal = inject(CartRemoval);
  readonly actions = inject(ProductActions);
  readonly recommendations = new RecordLoader<NewCartData>(() =>
    this.productRest.newCartData(this.content.products.flatMap(({ base }) => base.id ?? [])),
  );

  // translation keys, with their typos
  readonly couponTip =
    '<b>Use coupon:</b> <u>Sign in</u> your Zorvani account to see if youhave coupons can be applied to save money.';
  readonly cashTip =
    '<b>Use Cash:</b> <u>Sign in</u> your Zorvani account to see if you havecash can be applied to save money.';

  private readonly route = inject(ActivatedRoute).snapshot;
  readonly hideBack = !!this.route.data['tab'];
  /** Whether only the first of the loaded lines are shown. */
  isFolded = false;
  commonLineData: CommonLineData = {};
  /** Replaced at each visit, so that the template renders the products below an empty cart again. */
  visitKeys = [{}];

  private readonly cartRest = inject(ShoppingCartRest);
  private readonly productRest = inject(ProductRest);
  private readonly quantities = inject(CartQuantities);
  private readonly selection = inject(CartSelection);
  private readonly wishHeart = inject(WishHeart);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** Start of the first load of a session. Later loads are not measured. */
  private startTime?: number;
  /** Whether the next load of the cart also reloads the recommendations. */
  private reloadsRecommendations = true;
  private wasEntered = false;
  private comesFromCheckout = false;

  constructor() {
    super();
    this.analytics.setScreenName('Shopping Cart');
    this.listen(AppEvent.Cart_Reload, () => {
      // an order has removed all selected lines from the cart, so select those that are left
      if (!this.clientInfo.checkedItemIds?.length) this.selection.selectAll();
      this.initCart();
    });
    this.onSessionChange(() => this.initCart());
    onTabReturn(() => this.refreshOnReturn());
    inject(RouteHistoryService)
      .visited$.pipe(takeUntil(this.destroy$))
      .subscribe((url) => {
        if (!/^\/(tabs\/)?cart/.test(url)) this.comesFromCheckout = /check-out|\/payment/.test(url);
      });
    this.content.loaded$.pipe(takeUntil(this.destroy$)).subscribe(() => this.onLoaded());
    this.quantities.settled$.pipe(takeUntil(this.destroy$)).subscribe(({ id, qty }) => {
      this.content.updateLine(id, { qty });
      if (!this.quantities.isPending) this.onCartChange();
    });
    inject(AddToCartService)
      .added$.pipe(takeUntil(this.destroy$))
      .subscribe(() => this.onCartChange());
    // opened by the checkout to show the goods with a shipping restriction
    if (this.route.queryParams['isCheckOut']) this.content.filters = { ...noFilters, tab: 'Limite' };
    this.startTime = Date.now();
    this.content.load('first-load');
    this.logViewCart();
  }

  get isEmpty(): boolean {
    return !!this.content.info && !this.content.total;
  }

  get lineCountWhenFolded(): number {
    return this.content.lastListPage?.zvPageData?.size ?? Infinity;
  }

  /** Whether to show the button that folds the lines. */
  get isZvShowLess(): boolean {
    const { products, hasNextPage } = this.content;
    return !this.isFolded && !hasNextPage && products.length > this.lineCountWhenFolded;
  }

  /** Reloads the cart, except at the first visit. Hides the message about deleted products, and an outdated empty cart. */
  ionViewWillEnter(): void {
    this.removal.showDeleteSuccess = false;
    this.content.dropOutdatedEmptyCart();
    this.visitKeys = [{}];
    if (this.wasEntered) this.refreshOnReturn();
    this.wasEntered = true;
  }

  doRefresh(refresher: HTMLIonRefresherElement): void {
    void refresher.complete();
    this.load('pull-to-refresh');
  }

  /** Reloads the cart from its first list page, and then the recommendations. */
  load(reason: LoadReason): void {
    this.startTime = undefined;
    this.reloadsRecommendations = true;
    this.content.load(reason, /* keepChecked */ false, /* fromTop */ true);
  }

  /** Unfolds the loaded lines, or loads the next list page if nothing is folded. */
  viewMore(): void {
    if (this.isFolded) this.isFolded = false;
    else void this.content.loadZvNextProduct();
  }

  /** Despite its name, deletes only the selected lines, after a confirmation. First unfolds the list to show them all. */
  clickRemoveAll(): void {
    this.isFolded = false;
    void this.removal.delete();
  }

  /** Lets the customer add the product to wish lists, and then fills the heart of the line. Visitors must sign in first. */
  async toAddWishList({ base }: CartLine): Promise<void> {
    if (!(await this.wishHeart.openWishLists([base.id], /* isAddWish */ true))) return;
    this.productRest.getWishIdNames(base.id).subscribe({
      next: ({ data: wishIdNames }) => {
        const line = this.content.findLineByProduct(base.id);
        if (line) this.content.updateLine(line.id, { wishIdNames });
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
    // type 1: products deleted from the cart
    openPage(this.navCtrl, '/recycle-bin', { type: 1 });
  }

  /** Reloads the cart. A hidden page reloads when it becomes visible. */
  private onCartChange(): void {
    if (this.host.closest('.ion-page-hidden')) this.content.markOutdated();
    else this.content.load('invalidated');
  }

  /** Reloads the cart, and after a visit to the checkout or the payment also the recommendations. */
  private refreshOnReturn(): void {
    if (this.comesFromCheckout) this.load('refresh');
    else this.content.load('refresh');
    this.comesFromCheckout = false;
  }

  /** Reloads the cart and the recommendations from scratch, without filters and selected coupons. */
  private initCart(): void {
    this.startTime = Date.now();
    this.reloadsRecommendations = true;
    this.recommendations.clear();
    this.content.reloadForSession();
    this.due.reset();
  }

  /**
   * Called when the cart or its totals were loaded. Updates the discount and the stock notices that all lines share. Reloads
   * the recommendations if `reloadsRecommendations` is set. Reports how long the first load of a session took.
   */
  private onLoaded(): void {
    const { info, statistic } = this.content;
    this.commonLineData = {
      bigOrderDiscount: statistic?.orderDiscount,
      overStockTip: info?.shoppingCartOverStockBuyingTips,
      overStockDays: info?.overStockBuyingDaysOfInventory,
    };
    if (this.content.products.length <= this.lineCountWhenFolded) this.isFolded = false;
    if (this.reloadsRecommendations) this.recommendations.load('refresh');
    if (this.startTime) reportLoadTime(PageType.CartPage, Date.now() - this.startTime);
    this.reloadsRecommendations = false;
    this.startTime = undefined;
  }

  /** Requests the value of the cart, and reports it to the analytics unless it is 0. */
  private logViewCart(): void {
    const { currencyId } = this.clientInfo;
    this.cartRest.getFbData({ currencyId }).subscribe({
      next: ({ total }) => total > 0 && this.analytics.logEvent('view_cart', { value: total, currency: 'USD' }),
      error: () => undefined,
    });
  }
}

/** Routes of the page. */
export const CartPageModule: Routes = [{ path: '', component: CartPage }];
