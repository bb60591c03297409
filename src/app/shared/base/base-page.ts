import { Directive, inject, OnDestroy } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subject } from 'rxjs';
import { MoneyUtils } from '../../core/money/money-utils';
import { ModalController } from '../../core/overlay-controllers';
import { Currency } from '../../core/records/session';
import { ClientInfo } from '../../core/session/client-info';
import { AppEvent, AppEventHandler } from '../../core/session/event-bus';
import { openSignIn } from '../../core/session/sign-in-opener';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { InputValidator } from '../../core/util/input-validator';
import { AddToCartRequest, AddToCartService } from '../cart/add-to-cart.service';
import { onSessionChange } from '../on-session-change';
import * as priceRules from '../price/price-rules';
import { weightText } from '../price/weight-text';
import { newUserSkipCountDown } from './new-user-count-down';
import { showSimilarProducts } from './show-similar';

/** Base class of nearly all pages: the session, the sign-in check, and events of the app. */
@Directive()
export abstract class BasePage extends InputValidator implements OnDestroy {
  readonly clientInfo = ClientInfo.instance;
  protected readonly destroy$ = new Subject<void>();
  protected readonly navCtrl = inject(NavController);
  protected readonly modalCtrl = inject(ModalController);
  protected readonly toasts = inject(ToastHelper);
  protected readonly analytics = new AnalyticsAdapter();
  private readonly cart = inject(AddToCartService);

  /** Whether the first load has succeeded. Until then, the page doesn't say that its list is empty. */
  isInitSuccess = false;

  ngOnDestroy(): void {
    this.destroy$.next();
    this.destroy$.complete();
  }

  /** Registers the handler until the page is destroyed. */
  protected listen(event: AppEvent, handler: AppEventHandler): void {
    this.destroy$.subscribe(this.clientInfo.zvEvent.register(event, handler));
  }

  /** Calls `load` when the customer, the language or the currency has changed. Call it in a constructor. */
  protected onSessionChange(load: () => void): void {
    onSessionChange(load);
  }

  /**
   * Calls `callback` with false if a customer is signed in. Otherwise lets the customer sign in, and then calls `callback`
   * with true.
   * @param isCheckOut whether the checkout follows, so that the current page need not reload
   */
  checkLogin(callback: (justSignedIn: boolean) => void, isCheckOut?: boolean): void {
    if (this.clientInfo.isLogin()) callback(false);
    else void openSignIn(this.modalCtrl, { callback, isCheckOut });
  }

  /** Scrolls to the field with this id and focuses it. If there is a message, shows it in a toast. */
  focusTip(page: HTMLElement, id: string, message?: string): void {
    const field = page.querySelector<HTMLElement>(`#${CSS.escape(id)}`);
    field?.scrollIntoView({ behavior: 'smooth', block: 'center' });
    field?.focus({ preventScroll: true });
    if (message) void this.toasts.show(message);
  }

  toContactUs(): void {
    void this.navCtrl.navigateForward('/contact-us');
  }

  newUserSkipCountDown(): void {
    newUserSkipCountDown(this.navCtrl);
  }

  // Keep the members below, although the app uses only `getFormattedMoney`. Instead of the others, it uses
  // `AddToCartService`, and `purchase/` and `product-facts` in `features/catalogue`.

  readonly getFinalPrice = priceRules.getFinalPrice;
  readonly getNowPrice = priceRules.getNowPrice;
  readonly getNewBatchDiscount = priceRules.getNewBatchDiscount;
  readonly getOldPrice = priceRules.getOldPrice;
  readonly getOldDetailPrice = priceRules.getOldDetailPrice;
  readonly getCurrentPriceStep = priceRules.getCurrentPriceStep;
  readonly isFree = priceRules.isFree;
  readonly shouldShowPreOrder = priceRules.shouldShowPreOrder;
  readonly getWeightString = weightText;
  readonly showSimilarProducts = showSimilarProducts;

  isAdding(productId: number): boolean {
    return this.cart.isAdding(productId);
  }

  /** Adds to the cart and confirms it with a toast. For screens without a cart icon. */
  addToCart(request: AddToCartRequest): void {
    this.cart.addWithToast(request);
  }

  /** Adds to the cart and confirms it with a bubble below the cart icon. */
  addToCartPop(request: AddToCartRequest): void {
    this.cart.addWithBubble(request);
  }

  /** Converts US dollars to a currency and rounds the amount. */
  getFormattedMoney(currency: Currency, usd: number): number {
    return MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
  }
}
