import { Component, DoCheck, inject, Injector } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { lastValueFrom } from 'rxjs';
import { AppConfig } from '../core/app-config';
import { firstProductShown, stopWaitingForProducts } from '../core/first-product-shown';
import { installPrototypeMethods } from '../core/i18n/prototype-methods';
import { translateLabel } from '../core/i18n/translate';
import { PAYMENTCENTER } from '../core/records/payment';
import { AppTrackRest } from '../core/rest/app-track-rest';
import { IndexRest } from '../core/rest/index-rest';
import { ClientInfo } from '../core/session/client-info';
import { SessionWatcher } from '../core/session/session-watcher.service';
import { setSignInPage } from '../core/session/sign-in-opener';
import { StorageService } from '../core/storage/storage.service';
import { AppTracker } from '../core/tracking/app-tracker';
import { PageLoadTracker } from '../core/tracking/page-load-tracker';
import { openPage } from '../core/util/open-page';
import { onAppLink } from '../platform/app-events';
import { appVersion, deviceModel, isNative, platformName } from '../platform/device';
import { onKeyboardEvent } from '../platform/keyboard';
import { colourStatusBar, disableStatusBarOverlay } from '../platform/status-bar';
import { askTrackingPermission } from '../platform/tracking-permission';
import { newUserSkipCountDown } from '../shared/base/new-user-count-down';
import { BackService } from '../shared/navigation/back.service';
import { AppLinks } from './app-links.service';
import { ConsentComponent } from './consent/consent.component';
import { LeftMenuComponent } from './left-menu/left-menu.component';
import { refreshAfterAbsence } from './refresh-visible-page';

/** Colour of the phone's status bar over the screens whose own bar is not green. */
const BAR_COLOURS: [string, string][] = [
  ['/tabs/myaccount', '#FBEED0'],
  ['/tabs/discovery', '#6EF0E5'],
];
const GREEN = '#339900';

/** Addresses at which goods will show by themselves. */
const FIRST_SCREENS = /^\/($|start-up|tabs\/home)/;

/** Frame of the app. It brings up the first page and, beside it, runs what a start needs besides. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet, LeftMenuComponent, ConsentComponent],
  template: `
    <ion-app>
      @if (isFirstProductShown) {
        @defer (on immediate) {
          <left-menu />
        }
      }
      <ion-router-outlet id="main" />
      @if (consentLanguage) {
        @defer (on immediate) {
          <app-consent [lang]="consentLanguage" (chosen)="consentLanguage = undefined" />
        }
      }
    </ion-app>
  `,
  host: { '[style.--zv-old-price]': 'oldPrice' },
})
export class AppComponent implements DoCheck {
  /** The drawer comes after them. */
  isFirstProductShown = false;
  /** Language of the consent overlay while it shows. */
  consentLanguage?: string;

  private readonly info = ClientInfo.instance;
  private readonly platform = inject(Platform);
  readonly navCtrl = inject(NavController);
  private readonly router = inject(Router);
  private readonly storage = inject(StorageService);
  private readonly indexRest = inject(IndexRest);
  private readonly links = inject(AppLinks);
  private readonly back = inject(BackService);
  private readonly asker = inject(SessionWatcher);
  private readonly injector = inject(Injector);

  constructor() {
    this.info.isFirstOpenApp = this.storage.isFirstOpenApp();
    AppTracker.appTrackRest = PageLoadTracker.appTrackRest = inject(AppTrackRest);
    setSignInPage(() => import('../features/signin/login/login.modal'));
    installPrototypeMethods();
    keepFieldInSight();
    void firstProductShown.then(() => (this.isFirstProductShown = true));
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart && !FIRST_SCREENS.test(event.url)) stopWaitingForProducts();
    });
    void this.initializeApp();
  }

  /** Nothing is heard of a line through a price: the styles put this before it. */
  get oldPrice(): string {
    return JSON.stringify(`${translateLabel('Old price')} `);
  }

  ngDoCheck(): void {
    this.asker.notifyIfChanged();
  }

  private async initializeApp(): Promise<void> {
    const time = Date.now();
    // above the framework's own handler, which only steps back; it would miss a second press until this one has ended
    this.platform.backButton.subscribeWithPriority(1, () => void this.back.doBack(true));
    const prepared = this.platform.ready().then(() => this.prepare());
    // heard from the first moment, followed as soon as the app knows which server to ask, or can't know
    const settled = prepared.catch(() => undefined);
    refreshAfterAbsence(() => this.asker.isChanging);
    void onAppLink((link) => void settled.then(() => this.links.open(link)));
    await this.platform.ready();
    void this.navCtrl.navigateRoot('/start-up', { queryParams: { time }, replaceUrl: true });
    if (isNative()) void this.hearMessages();
    await settled;
    await this.completeStart(prepared);
    await this.prepareMore();
    await this.resumePayment();
  }

  private async hearMessages(): Promise<void> {
    const { PushService } = await import('../core/push/push.service');
    await this.injector.get(PushService).startListening(this);
  }

  /** Nobody pays in the first moment. And what a message takes must be here before the line breaks. */
  private async prepareMore(): Promise<void> {
    const [{ PurchaseEventSender }, { OrderRest }] = await Promise.all([
      import('../core/tracking/purchase-event-sender'),
      import('../core/rest/order-rest'),
      import('@ionic/angular/toast-controller'),
    ]);
    PurchaseEventSender.orderRest = this.injector.get(OrderRest);
  }

  /**
   * A phone may end the app behind the window of a card company: the customer hears how that payment ended. If she has gone
   * elsewhere by now, then when she comes back to pay.
   */
  private async resumePayment(): Promise<void> {
    const { PendingPayments: PendingPayments } = await import('../features/payment/shared/pending-payments.service');
    const orderId = this.injector.get(PendingPayments).interruptedOrderId;
    if (!orderId || !this.router.url.startsWith('/tabs/home')) return;
    openPage(this.navCtrl, '/payment', { orderId, payType: 0, pageForm: PAYMENTCENTER });
  }

  private async prepare(): Promise<void> {
    await this.prepareNative();
    if (Number(await lastValueFrom(this.indexRest.getIsRuCountry())) === 1) AppConfig.useRussianServer();
  }

  /** A step that fails ends the chain for this run; the next start is a first start again if this one was. */
  private async completeStart(prepared: Promise<void>): Promise<void> {
    try {
      // only a new install can owe a page to a link
      if (!this.storage.isFirstOpenApp()) await firstProductShown;
      await this.links.openDeferred();
      await prepared;
      await firstProductShown;
      await this.privacyPolicy();
    } catch (error) {
      console.warn('The start could not be completed:', error);
    }
  }

  private async prepareNative(): Promise<void> {
    const name = platformName();
    if (name === 'web') return;
    if (name === 'ios') {
      await onKeyboardEvent('keyboardWillShow', () => setTimeout(() => showFocused('smooth'), 100));
      askTrackingPermission();
    } else {
      await onKeyboardEvent('keyboardDidShow', () => showFocused('auto'));
      await onKeyboardEvent('keyboardDidHide', () => setTimeout(() => window.dispatchEvent(new Event('resize')), 50));
      await disableStatusBarOverlay();
      this.colourStatusBarByRoute();
    }
    this.info.appVersion = (await appVersion()) ?? this.info.appVersion;
    this.info.deviceModel = (await deviceModel()) ?? this.info.deviceModel;
  }

  private colourStatusBarByRoute(): void {
    void colourStatusBar(GREEN);
    this.router.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      const special = BAR_COLOURS.find(([path]) => event.urlAfterRedirects.startsWith(path));
      void colourStatusBar(special?.[1] ?? GREEN);
    });
  }

  /** On the first start the shop may want a visitor's word on cookies. */
  private async privacyPolicy(): Promise<void> {
    if (!this.storage.isFirstOpenApp()) return;
    const lang = await this.storage.getLang();
    newUserSkipCountDown(this.navCtrl);
    if (!(await this.storage.getLoginInfo())) {
      const { state, data } = await lastValueFrom(this.indexRest.getPrivacyPolicyState());
      if (state === 0) this.consentLanguage = lang ?? (data as string) ?? 'en';
    }
    // whoever could not be asked is asked at the next start
    this.storage.setFirstOpenApp();
  }
}

/** A keyboard that comes up lowers the window, on a phone without its plugin too. */
function keepFieldInSight(): void {
  let height = innerHeight;
  addEventListener('resize', () => {
    if (innerHeight < height && document.activeElement?.matches('input, textarea')) showFocused('auto');
    height = innerHeight;
  });
}

/** The on-screen keyboard must not cover the field that is being typed into. */
function showFocused(behavior: ScrollBehavior): void {
  document.activeElement?.scrollIntoView({ behavior, block: 'center' });
}
