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
import { reportLoad } from '../../core/tracking/report-load';
import { openPage } from '../../core/util/open-page';
import { RouteHistoryService } from '../../core/util/route-history.service';
import { BasePage } from '../../shared/base/base-page';
import { AddToCartService } from '../../shared/cart/add-to-cart.service';
import { FloatingButtonsComponent } from '../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../shared/floating-buttons/page-buttons.directive';
import { followReturn } from '../../shared/follow-return';
import { Loaded } from '../../shared/loaded';
import { PAGE } from '../../shared/page';
import { PastComponent } from '../../shared/past/past.component';
import { Why } from '../../shared/standing';
import { LikeProductListComponent } from '../catalogue/pieces/like-product-list.component';
import { ProductActions } from '../catalogue/pieces/product-actions.service';
import { RowBonesComponent } from '../catalogue/pieces/row-bones.component';
import { WishHeart } from '../wish-lists/pieces/wish-heart.service';
import { CartContent } from './cart-content.service';
import { CartDue } from './cart-due.service';
import { CartFootComponent } from './cart-foot.component';
import { CartGift } from './cart-gift.service';
import { CartQuantities } from './cart-quantities.service';
import { CartRecommendationsComponent } from './cart-recommendations.component';
import { CartRemoval } from './cart-removal.service';
import { CartTicks } from './cart-ticks.service';
import { CartToolsComponent } from './cart-tools.component';
import { wholeCart } from './cart-view';
import { ZvCashCouponPage } from './coupon-cash/zv-cash-coupon.component';
import { GiftRowComponent } from './gift/gift-row.component';
import { CartRules } from './lines/cart-line.component';
import { ProductListCartPage } from './lines/product-list-cart.component';

/** The cart, as a tab and as a page of its own. */
@Component({
  selector: 'app-cart',
  imports: [
    ...PAGE,
    CartFootComponent,
    CartRecommendationsComponent,
    CartToolsComponent,
    GiftRowComponent,
    IonRefresher,
    IonRefresherContent,
    LikeProductListComponent,
    FloatingButtonsComponent,
    PageButtonsDirective,
    PastComponent,
    ProductListCartPage,
    RowBonesComponent,
    ZvCashCouponPage,
  ],
  providers: [CartContent, CartDue, CartGift, CartRemoval],
  templateUrl: './cart.page.html',
  styleUrl: './cart.page.css',
})
export class CartPage extends BasePage {
  readonly content = inject(CartContent);
  readonly due = inject(CartDue);
  readonly removal = inject(CartRemoval);
  readonly actions = inject(ProductActions);
  readonly recommendations = new Loaded<NewCartData>(() =>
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
  rules: CartRules = {};
  /** Each visit begins the list below an empty cart anew. */
  visit = [{}];

  private readonly cartRest = inject(ShoppingCartRest);
  private readonly productRest = inject(ProductRest);
  private readonly quantities = inject(CartQuantities);
  private readonly ticks = inject(CartTicks);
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
      if (!this.clientInfo.checkedItemIds?.length) this.ticks.forget();
      this.initCart();
    });
    this.followAsker(() => this.initCart());
    followReturn(() => this.comeBack());
    inject(RouteHistoryService)
      .visited$.pipe(takeUntil(this.destroy$))
      .subscribe((url) => {
        if (!/^\/(tabs\/)?cart/.test(url)) this.hasOrdered = /check-out|\/payment/.test(url);
      });
    this.content.arrived$.pipe(takeUntil(this.destroy$)).subscribe(() => this.arrived());
    this.quantities.settled$.pipe(takeUntil(this.destroy$)).subscribe(({ id, qty }) => {
      this.content.setLine(id, { qty });
      if (!this.quantities.isBusy) this.follow();
    });
    inject(AddToCartService)
      .added$.pipe(takeUntil(this.destroy$))
      .subscribe(() => this.follow());
    // the checkout sends back those whose goods can't travel together
    if (this.route.queryParams['isCheckOut']) this.content.view = { ...wholeCart, tab: 'Limite' };
    this.startTime = Date.now();
    this.content.load('asked');
    this.logView();
  }

  get isEmpty(): boolean {
    return !!this.content.info && !this.content.total;
  }

  /** How many lines show when the others are folded away. */
  get fewLines(): number {
    return this.content.page?.zvPageData?.size ?? Infinity;
  }

  get isZvShowLess(): boolean {
    const { products, hasNextPage } = this.content;
    return !this.isFolded && !hasNextPage && products.length > this.fewLines;
  }

  ionViewWillEnter(): void {
    this.removal.showDeleteSuccess = false;
    this.content.awaitFirst();
    this.visit = [{}];
    if (this.hasBeenSeen) this.comeBack();
    this.hasBeenSeen = true;
  }

  doRefresh(refresher: HTMLIonRefresherElement): void {
    void refresher.complete();
    this.load('pulled');
  }

  /** From its first page, with other recommendations. */
  load(why: Why): void {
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
    if (!(await this.wishHeart.tap([base.id], true))) return;
    this.productRest.getWishIdNames(base.id).subscribe({
      next: ({ data: wishIdNames }) => {
        const line = this.content.lineOf(base.id);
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
    if (this.page.closest('.ion-page-hidden')) this.content.outdate();
    else this.content.load('changed');
  }

  /** There may be other goods in it by now. */
  private comeBack(): void {
    if (this.hasOrdered) this.load('in sight');
    else this.content.load('in sight');
    this.hasOrdered = false;
  }

  private initCart(): void {
    this.startTime = Date.now();
    this.isNew = true;
    this.recommendations.clear();
    this.content.startAnew();
    this.due.reset();
  }

  private arrived(): void {
    const { info, statistic } = this.content;
    const rules: CartRules = {
      bigOrderDiscount: statistic?.orderDiscount,
      overStockTip: info?.shoppingCartOverStockBuyingTips,
      overStockDays: info?.overStockBuyingDaysOfInventory,
    };
    // the same object for the same rules, or every line would be drawn anew
    if (JSON.stringify(rules) !== JSON.stringify(this.rules)) this.rules = rules;
    // the lines behind it have gone, or come only with the next page
    if (this.content.products.length <= this.fewLines) this.isFolded = false;
    if (this.isNew) this.recommendations.load('in sight');
    if (this.startTime) reportLoad(PageType.CartPage, Date.now() - this.startTime);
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
