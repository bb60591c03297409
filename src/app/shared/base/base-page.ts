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

/** What nearly every page needs: the session, the sign-in check, and how it hears of changes. */
@Directive()
export abstract class BasePage extends InputValidator implements OnDestroy {
  readonly clientInfo = ClientInfo.instance;
  /** Emits once when the page is destroyed. */
  protected readonly destroy$ = new Subject<void>();
  protected readonly navCtrl = inject(NavController);
  protected readonly modalCtrl = inject(ModalController);
  protected readonly toasts = inject(ToastHelper);
  protected readonly analytics = new AnalyticsAdapter();
  private readonly cart = inject(AddToCartService);

  /** The first load has succeeded: from now on an empty list is empty, and not on its way. */
  isInitSuccess = false;

  ngOnDestroy(): void {
    this.destroy$.next();
    this.destroy$.complete();
  }

  /** Hears an event of the app for as long as the page lives. */
  protected listen(event: AppEvent, handler: AppEventHandler): void {
    this.destroy$.subscribe(this.clientInfo.zvEvent.register(event, handler));
  }

  /** Loads the page anew when the customer, the language or the currency is another one. For constructors. */
  protected onSessionChange(load: () => void): void {
    onSessionChange(load);
  }

  /**
   * Goes on with the callback when a customer is signed in: at once with false, or with true after a successful sign-in in
   * the modal. Closing the modal ends it.
   */
  checkLogin(callback: (justSignedIn: boolean) => void, isCheckOut?: boolean): void {
    if (this.clientInfo.isLogin()) callback(false);
    else void openSignIn(this.modalCtrl, { callback, isCheckOut });
  }

  /** Brings a field that failed its check into view, and says why. */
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

  // None of our pages calls what follows, but for `getFormattedMoney`; a page that shows one product by hand may. Cards, rows
  // and the product page take their facts from catalogue/pieces (`product-facts`, `purchase/`), and buying goes through
  // `AddToCartService`.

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

  /** From the tap to the answer: the product's button says so, and a further tap does nothing. */
  isAdding(productId: number): boolean {
    return this.cart.isAdding(productId);
  }

  /** Confirms with a toast, for screens without a cart icon. */
  addToCart(order: AddToCartRequest): void {
    this.cart.addWithToast(order);
  }

  /** Confirms with the bubble under the header's cart icon. */
  addToCartPop(order: AddToCartRequest): void {
    this.cart.addWithBubble(order);
  }

  getFormattedMoney(currency: Currency, usd: number): number {
    return MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
  }
}
