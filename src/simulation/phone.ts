import { HttpBackend, provideHttpClient } from '@angular/common/http';
import {
  ChangeDetectorRef,
  createEnvironmentInjector,
  ElementRef,
  EnvironmentInjector,
  PendingTasks,
  Type,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../app/core/overlay-controllers';
import { Overlays } from '../app/core/overlays';
import { SessionWatcher } from '../app/core/session/session-watcher.service';
import { setSignInPage } from '../app/core/session/sign-in-opener';
import { ToastHelper } from '../app/core/toast-helper';
import { RouteHistoryService } from '../app/core/util/route-history.service';
import { CheckOutPage } from '../app/features/checkout/check-out.page';
import { CheckoutAddresses } from '../app/features/checkout/checkout-addresses.service';
import { CheckoutContent } from '../app/features/checkout/checkout-content.service';
import { OrderPlacement } from '../app/features/checkout/place-order/order-placement.service';
import { ShippingChoice } from '../app/features/checkout/shipping-choice.service';
import { PaymentPage } from '../app/features/payment/payment.page';
import { PaymentDetails } from '../app/features/payment/payment-details.service';
import { PaymentFlow } from '../app/features/payment/payment-flow.service';
import { AddToCartService } from '../app/shared/cart/add-to-cart.service';
import { FormErrors } from '../app/shared/form/form-errors';
import { BackService } from '../app/shared/navigation/back.service';
import { Connection } from './connection';

export type Query = Record<string, string | undefined>;
type Page = CheckOutPage | PaymentPage;

const PAGE_SERVICES = [CheckoutAddresses, CheckoutContent, OrderPlacement, ShippingChoice, PaymentDetails, PaymentFlow];
const { createElement } = Document.prototype;

/** Resolves after all promises that wait for no timer. */
const settled = () =>
  new Promise((resolve) => (globalThis as unknown as { setImmediate: (done: unknown) => void }).setImmediate(resolve));

/** One run of the app. Its pages and all behind them are real, the connection and the screen are not. */
export class Phone {
  page?: Page;
  /** Closes the sign-in, if that is open. The simulated server gives no reason for other dialogs. */
  closeSignIn?: () => void;
  /** Number of loading indicators over the page. */
  covers = 0;
  private readonly element = document.createElement('div');
  private injector?: EnvironmentInjector;
  /** Stands in for the frame in which a browser shows the page of a card company. */
  private cardFrame?: HTMLIFrameElement;

  /**
   * @param onToast called with the text of each toast
   * @param onLeave called when the page leads to another one
   */
  constructor(
    private readonly connection: Connection,
    onToast: (text: string) => void,
    onLeave: (path: string, query: Query) => void,
  ) {
    const provide = (provide: unknown, useValue: unknown) => ({ provide, useValue });
    const navigate = async (path: string, { queryParams = {} }: { queryParams?: Query } = {}) =>
      connection.isOpen && onLeave(path, queryParams);
    const show = async (text: string) => connection.isOpen && onToast(text);
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        provideHttpClient(),
        provide(HttpBackend, connection),
        // without views, Angular need not look for changes after each request
        provide(PendingTasks, { add: () => () => undefined }),
        provide(ElementRef, new ElementRef(this.element)),
        provide(ChangeDetectorRef, { detectChanges: () => undefined }),
        provide(Router, { events: { subscribe: () => undefined } }),
        provide(RouteHistoryService, { getPreviousUrl: () => '/cart' }),
        provide(AddToCartService, {}),
        provide(MenuController, {}),
        provide(LoadingController, { create: async () => this.createCover() }),
        provide(ModalController, { create: async () => this.openSignIn() }),
        provide(Overlays, { closeAllExceptInAppBrowser: () => this.closeOverlays() }),
        provide(BackService, { doBack: () => navigate('back') }),
        provide(NavController, { navigateForward: navigate, navigateRoot: navigate }),
        provide(ToastHelper, Object.assign(Object.create(ToastHelper.prototype), { show })),
      ],
    });
    setSignInPage(async () => ({ LoginPage: Object }));
    const creating = vi.spyOn(document, 'createElement').mockClear();
    creating.mockImplementation((tag: string) => {
      const element = createElement.call(document, tag === 'iframe' ? 'div' : tag);
      if (tag === 'iframe') this.cardFrame = Object.assign(element, { contentWindow: {} }) as HTMLIFrameElement;
      // the document of the tests can't show dialogs, and is slow with styles
      return Object.defineProperty(Object.assign(element, { showModal: () => undefined }), 'style', { value: {} });
    });
  }

  open<T extends Page>(type: Type<T>, queryParams: Query): T {
    this.close();
    const route = { provide: ActivatedRoute, useValue: { snapshot: { queryParams, data: {} } } };
    this.injector = createEnvironmentInjector(
      [...PAGE_SERVICES, FormErrors, route],
      TestBed.inject(EnvironmentInjector),
    );
    this.setAway(false);
    const page = this.create(type);
    this.page = page;
    return page;
  }

  /** Creates a page, or a part of the open one. */
  create<T>(type: Type<T>): T {
    return this.injector!.runInContext(() => new type());
  }

  close(): void {
    if (this.page instanceof PaymentPage) this.page.ionViewDidLeave();
    this.page?.ngOnDestroy();
    this.injector?.destroy();
    this.page = this.injector = undefined;
  }

  /** Ends the app as the system does: it hears and says nothing any more. */
  kill(): void {
    this.connection.isOpen = false;
    this.closeSignIn?.();
    this.close();
    document.body.replaceChildren();
  }

  /** Whether another page lies over this one. */
  get isAway(): boolean {
    return this.element.classList.contains('ion-page-hidden');
  }

  /** Whether an order or a payment is under way, so that the customer can't leave the page. */
  get isBusy(): boolean {
    return !this.isAway && (this.covers > 0 || (this.page instanceof PaymentPage && this.page.flow.isPaying));
  }

  goAway(): void {
    this.closeSignIn?.();
    this.setAway(true);
    if (this.page instanceof PaymentPage) this.page.ionViewDidLeave();
  }

  /** The page is in sight again: after another one, or when the phone was laid aside for more than a minute. */
  enter(): void {
    this.setAway(false);
    document.dispatchEvent(new Event('ionViewWillEnter'));
    this.page?.ionViewWillEnter();
  }

  private setAway(isAway: boolean): void {
    this.element.classList.toggle('ion-page-hidden', isAway);
    history.replaceState(null, '', isAway ? '/another-page' : '/this-page');
  }

  /** Lets time pass, and refreshes the page after each event. */
  async pass(ms: number): Promise<void> {
    let isOver = false;
    setTimeout(() => (isOver = true), ms);
    await this.refresh();
    while (!isOver) {
      vi.advanceTimersToNextTimer();
      await this.refresh();
    }
  }

  private async refresh(): Promise<void> {
    await settled();
    if (!this.page) return;
    TestBed.inject(SessionWatcher).notifyIfChanged();
    if (this.page instanceof CheckOutPage) this.page.ngDoCheck();
    await settled();
  }

  /** The page of a card company at which the customer is. */
  get cardPage(): URL | undefined {
    return this.cardFrame && new URL(this.cardFrame.src);
  }

  /** Ends the card company's page: it has led to another URL, or the customer closes its window. */
  endCardPage(loaded?: string): void {
    const { contentWindow: source } = this.cardFrame!;
    const dialog = this.cardFrame!.closest('dialog')!;
    this.cardFrame = undefined;
    if (loaded) window.dispatchEvent(Object.assign(new Event('message'), { source, data: { loaded } }));
    else dialog.dispatchEvent(new Event('close'));
  }

  private async closeOverlays(): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, 300));
    this.closeSignIn?.();
  }

  private createCover() {
    let isShown = false;
    const show = (isNowShown: boolean) => async () => {
      this.covers += Number(isNowShown) - Number(isShown);
      isShown = isNowShown;
    };
    return { present: show(true), dismiss: show(false) };
  }

  private openSignIn() {
    const closed = new Promise((resolve) => (this.closeSignIn = () => resolve({})));
    void closed.then(() => (this.closeSignIn = undefined));
    return { present: async () => undefined, onWillDismiss: () => closed, onDidDismiss: () => closed };
  }
}
