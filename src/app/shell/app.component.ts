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

/** Colours of the phone's status bar, by the start of the URL. */
const BAR_COLOURS: [string, string][] = [
  ['/tabs/myaccount', '#FBEED0'],
  ['/tabs/discovery', '#6EF0E5'],
];
const GREEN = '#339900';

/** URLs from the start of the app to the home tab, which shows the first products. */
const FIRST_SCREENS = /^\/($|start-up|tabs\/home)/;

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
  /** Whether the side menu may load. It must not delay the first products. */
  isFirstProductShown = false;
  /** Language of the consent overlay while it shows. */
  consentLanguage?: string;

  private readonly info = ClientInfo.instance;
  private readonly platform = inject(Platform);
  private readonly navCtrl = inject(NavController);
  private readonly router = inject(Router);
  private readonly storage = inject(StorageService);
  private readonly indexRest = inject(IndexRest);
  private readonly links = inject(AppLinks);
  private readonly back = inject(BackService);
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly injector = inject(Injector);

  constructor() {
    this.info.isFirstOpenApp = this.storage.isFirstOpenApp();
    AppTracker.appTrackRest = PageLoadTracker.appTrackRest = inject(AppTrackRest);
    setSignInPage(() => import('../features/signin/login/login.modal'));
    installPrototypeMethods();
    keepFocusedFieldVisible();
    void firstProductShown.then(() => (this.isFirstProductShown = true));
    this.router.events.subscribe((event) => {
      if (event instanceof NavigationStart && !FIRST_SCREENS.test(event.url)) stopWaitingForProducts();
    });
    void this.initializeApp();
  }

  /** Text that the style sheets insert before old prices. Screen readers don't announce that a price is crossed out. */
  get oldPrice(): string {
    return JSON.stringify(`${translateLabel('Old price')} `);
  }

  ngDoCheck(): void {
    this.sessionWatcher.notifyIfChanged();
  }

  /**
   * Opens the start-up page, sets up phone and server, and from now on handles the back button, app links, push messages and
   * long absences. Then opens what is pending: a link's page, the consent to cookies, an interrupted payment.
   */
  private async initializeApp(): Promise<void> {
    const time = Date.now();
    // priority above the framework's handler, which ignores a second press until the first one is handled
    this.platform.backButton.subscribeWithPriority(1, () => void this.back.doBack(true));
    const serverChosen = this.platform.ready().then(() => this.chooseServer());
    // app links are received from now on, but only opened after this promise
    const serverChosenOrFailed = serverChosen.catch(() => undefined);
    refreshAfterAbsence(() => this.sessionWatcher.isChanging);
    void onAppLink((link) => void serverChosenOrFailed.then(() => this.links.open(link)));
    await this.platform.ready();
    void this.navCtrl.navigateRoot('/start-up', { queryParams: { time }, replaceUrl: true });
    if (isNative()) void this.startPush();
    await serverChosenOrFailed;
    await this.completeStart(serverChosen);
    await this.loadDeferredModules();
    await this.resumePayment();
  }

  private async startPush(): Promise<void> {
    const { PushService } = await import('../core/push/push.service');
    await this.injector.get(PushService).startListening();
  }

  /** Loads code that the first screen doesn't need: for toasts, and to report purchases. */
  private async loadDeferredModules(): Promise<void> {
    const [{ PurchaseEventSender }, { OrderRest }] = await Promise.all([
      import('../core/tracking/purchase-event-sender'),
      import('../core/rest/order-rest'),
      // toasts report a failed network, and could not be loaded then
      import('@ionic/angular/toast-controller'),
    ]);
    PurchaseEventSender.orderRest = this.injector.get(OrderRest);
  }

  /**
   * If the phone ended the app during a payment, opens the payment page, unless the customer has already left the home tab.
   */
  private async resumePayment(): Promise<void> {
    const { PendingPayments } = await import('../features/payment/shared/pending-payments.service');
    const orderId = this.injector.get(PendingPayments).interruptedOrderId;
    // don't leave another page: the payment page shows the outcome whenever it is opened
    if (!orderId || !this.router.url.startsWith('/tabs/home')) return;
    openPage(this.navCtrl, '/payment', { orderId, payType: 0, pageForm: PAYMENTCENTER });
  }

  /** Sets up the native shell, then switches to the Russian server if the phone is in Russia. */
  private async chooseServer(): Promise<void> {
    await this.prepareNative();
    if (Number(await lastValueFrom(this.indexRest.getIsRuCountry())) === 1) AppConfig.useRussianServer();
  }

  /**
   * Opens the page of the link that led to the installation, if any. Then asks for the consent to cookies if necessary,
   * unless the link's request or `serverChosen` has failed.
   */
  private async completeStart(serverChosen: Promise<void>): Promise<void> {
    try {
      // only a new install can have a deferred link; all other starts give priority to the products
      if (!this.storage.isFirstOpenApp()) await firstProductShown;
      await this.links.openDeferred();
      await serverChosen;
      await firstProductShown;
      await this.privacyPolicy();
    } catch (error) {
      console.warn('The start could not be completed:', error);
    }
  }

  /**
   * On phones, keeps the focused field visible above the keyboard, sets up Android's status bar, requests the tracking
   * permission on iOS, and reads app version and device model.
   */
  private async prepareNative(): Promise<void> {
    const name = platformName();
    if (name === 'web') return;
    if (name === 'ios') {
      await onKeyboardEvent('keyboardWillShow', () => setTimeout(() => scrollToFocusedField('smooth'), 100));
      askTrackingPermission();
    } else {
      await onKeyboardEvent('keyboardDidShow', () => scrollToFocusedField('auto'));
      await onKeyboardEvent('keyboardDidHide', () => setTimeout(() => window.dispatchEvent(new Event('resize')), 50));
      await disableStatusBarOverlay();
      this.colourStatusBarByRoute();
    }
    this.info.appVersion = (await appVersion()) ?? this.info.appVersion;
    this.info.deviceModel = (await deviceModel()) ?? this.info.deviceModel;
  }

  /** Colours the phone's status bar green, and after each navigation to match the page. */
  private colourStatusBarByRoute(): void {
    void colourStatusBar(GREEN);
    this.router.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      const barColour = BAR_COLOURS.find(([path]) => event.urlAfterRedirects.startsWith(path));
      void colourStatusBar(barColour?.[1] ?? GREEN);
    });
  }

  /** On the first start, asks visitors for their consent to cookies where the law requires it. Marks the start as done. */
  private async privacyPolicy(): Promise<void> {
    if (!this.storage.isFirstOpenApp()) return;
    const lang = await this.storage.getLang();
    // opens the page for new customers, but only at the third call
    newUserSkipCountDown(this.navCtrl);
    if (!(await this.storage.getLoginInfo())) {
      const { state, data: suggestedLang } = await lastValueFrom(this.indexRest.getPrivacyPolicyState());
      // 0: the law requires consent
      if (state === 0) this.consentLanguage = lang ?? (suggestedLang as string) ?? 'en';
    }
    // not reached if the request fails, so the next start counts as the first one again
    this.storage.setFirstOpenApp();
  }
}

/** Scrolls to the focused field whenever the on-screen keyboard shrinks the window, even without the keyboard plugin. */
function keepFocusedFieldVisible(): void {
  let height = innerHeight;
  addEventListener('resize', () => {
    if (innerHeight < height && document.activeElement?.matches('input, textarea')) scrollToFocusedField('auto');
    height = innerHeight;
  });
}

function scrollToFocusedField(behavior: ScrollBehavior): void {
  document.activeElement?.scrollIntoView({ behavior, block: 'center' });
}
