import type { NavController } from '@ionic/angular/nav-controller';
import type { Language } from '../languages';
import type { ModalController } from '../overlay-controllers';
import { LinkTarget } from '../search/link-target';
import type { SearchCond } from '../search/search-cond';
import { ClientInfo } from '../session/client-info';
import { AppEvent } from '../session/event-bus';
import { openSignIn } from '../session/sign-in-opener';
import { settings } from '../settings';
import type { AnalyticsAdapter } from '../tracking/analytics-adapter';
import type { TrackPosition } from '../tracking/codes';
import { CountDown, DayCountDown, splitDays, splitHours } from './count-down';
import { isAppRoute, openPage } from './open-page';

type Absent = null | undefined;

export class CommonUtils {
  static isEmpty(value: string | readonly unknown[] | Absent): value is Absent | '' | [] {
    return value == null || value.length === 0;
  }

  static isNotEmpty<T extends string | readonly unknown[]>(value: T | Absent): value is T {
    return !this.isEmpty(value);
  }

  static isBlank(text: string | Absent): text is Absent | '' {
    return !text?.trim();
  }

  static isNotBlank(text: string | Absent): text is string {
    return !this.isBlank(text);
  }

  static isEmail(text: string): boolean {
    return /^[\w.+-]+@([a-z\d-]+\.)+[a-z\d]{2,}$/i.test(text);
  }

  /** Whether a route parameter is set and not the text "false". */
  static isTrue(value: unknown): boolean {
    return !!value && value !== 'false';
  }

  /** True for "12" and " 12 ", false for "12a" and "". */
  static isNumeric(value: unknown): boolean {
    return !isNaN(parseFloat(String(value))) && isFinite(Number(value));
  }

  /** Converts a record to a map. Keys that consist of digits become numbers. */
  static toMap<T>(record: Record<string, T> | Absent): Map<string | number, T> | undefined {
    return record
      ? new Map(Object.entries(record).map(([key, value]) => [/^\d+$/.test(key) ? Number(key) : key, value]))
      : undefined;
  }

  /** Returns the URL of the shop's web site in the current language. */
  static getSiteWeb(): string {
    return settings.webSites[ClientInfo.instance.lang as Language] ?? settings.webSites.en;
  }

  /** Returns the digits of the remaining time, or undefined if it is over. */
  static getCountDownTime(seconds: number): CountDown | undefined {
    return seconds > 0 ? splitHours(seconds) : undefined;
  }

  /** Returns the digits of the remaining time, with the days apart, or undefined if it is over. */
  static getCountDownTimeHaveDay(seconds: number): DayCountDown | undefined {
    return seconds > 0 ? splitDays(seconds) : undefined;
  }

  /**
   * Opens the target of a link in a product description. Some links are also reported to analytics.
   * @param condition query of a product list. If its type is `Promotion`, the promotion page opens, whatever the `kind`.
   * @param target route of the app, or id of the product
   * @param webUrl URL of the target on the web site, for analytics
   * @param kind 1: a page of the app, 2: the registration modal, 3: a product, anything else: the product list
   * @param position tracking code of the tapped element, for the opened page
   */
  static toPage(
    condition: Partial<SearchCond> | Absent,
    target: string,
    webUrl: string | Absent,
    kind: number,
    navCtrl: NavController,
    analytics: AnalyticsAdapter,
    modalCtrl: ModalController,
    position?: TrackPosition,
  ): void {
    const logNavigation = () => webUrl && analytics.logEvent('HomeZone', { zone: 'Navigation', url: webUrl });
    const isPromotion = Number(condition?.type) === LinkTarget.Promotion;
    switch (isPromotion ? 1 : Number(kind)) {
      case 1: {
        if (webUrl?.includes('/ranking')) logNavigation();
        const page = isPromotion ? 'promotion-index' : target;
        if (isAppRoute(page)) openPage(navCtrl, page, { position });
        break;
      }
      case 2:
        if (webUrl?.includes('/Customer/SignIn')) logNavigation();
        this.toReg(modalCtrl);
        break;
      case 3:
        openPage(navCtrl, 'product/detail', { productId: target, position });
        break;
      default:
        if (!condition) return;
        logNavigation();
        openPage(navCtrl, `product-list/${Date.now()}`, { searchCond: JSON.stringify(condition), position });
    }
  }

  /** Opens the sign-in modal on its registration tab. After the sign-in, also reloads the home tab. */
  static toReg(modalCtrl: ModalController): void {
    const callback = () => ClientInfo.instance.zvEvent.call(AppEvent.Home_Reload);
    void openSignIn(modalCtrl, { isLogin: false, callback });
  }
}
