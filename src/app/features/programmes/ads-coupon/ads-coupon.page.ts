import { ChangeDetectorRef, Component, ElementRef, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, Observable, Subject, takeUntil, tap } from 'rxjs';
import { HttpError, suppressErrorToast } from '../../../core/http/http-error';
import { SettingRest } from '../../../core/rest/setting-rest';
import { CommonUtils } from '../../../core/util/common-utils';
import { hideSplashScreen } from '../../../platform/splash-screen';
import { AppSharedModule } from '../../../shared/app-shared';
import { TaskQueue } from './task-queue';

/** Time until the page closes by itself if the advertisement hasn't loaded. */
const AUTO_SKIP_SECONDS = 15;
/** Key of the advertisement on the server. Used on all platforms, despite its name. */
const PAGE_KEY = 'IosAds';
const SECOND_MS = 1000;
/** Delay until the splash screen is hidden, so that the page is rendered by then. */
const SPLASH_SCREEN_DELAY_MS = 200;
/** Number of elements, from the tapped one upwards, that are searched for the promotion. */
const MAX_TAP_DEPTH = 5;

/**
 * Full-screen advertisement at the start of the app. It is HTML from the server, whose attributes set the seconds until it
 * closes (`skipTime`), the colour of the "Skip" button (`skipColor`) and the element with the promotion
 * (`clickPromotionIndex`).
 */
@Component({
  selector: 'app-ads-coupon',
  imports: [AppSharedModule, IonContent],
  template: `
    <ion-content fullscreen [scrollY]="false">
      <div class="ad" [innerHTML]="htmlTxt | keepHtml"></div>
      <button type="button" class="skip" [style.--letters]="skipColor" (click)="skipAds(0)">
        {{ 'Skip' | zvtranslate }} {{ autoSkipSeconds }}
      </button>
    </ion-content>
  `,
  styleUrl: './ads-coupon.page.css',
  host: { '(click)': 'clickContent($event)' },
})
export class AdsCouponPage {
  htmlTxt = '';
  autoSkipSeconds = AUTO_SKIP_SECONDS;
  skipColor: string | null = '#ffffff';

  private readonly settingRest = inject(SettingRest);
  private readonly navCtrl = inject(NavController);
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly queue = new TaskQueue();
  private readonly left$ = new Subject<void>();
  private skipTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    this.queue.add('adsHtml', () => this.loadHtml()).subscribe((text) => this.showHtml(text));
  }

  /** Loads the advertisement, and restarts the countdown at 15 s. Also called when the app returns from the background. */
  ionViewDidEnter(): void {
    clearTimeout(this.skipTimer);
    this.autoSkipSeconds = AUTO_SKIP_SECONDS;
    this.autoSkipAds();
    this.queue.start();
  }

  ionViewDidLeave(): void {
    this.left$.next();
    clearTimeout(this.skipTimer);
  }

  /**
   * Closes the advertisement and opens the home page.
   * @param toPromotion 1 after a tap on the promotion. Only appears in the URL
   */
  skipAds(toPromotion: 0 | 1): void {
    this.ionViewDidLeave();
    void this.navCtrl.navigateRoot('/tabs/home', { queryParams: { toPromotion }, animated: false, replaceUrl: true });
  }

  /** If the customer has tapped the promotion, closes the advertisement and opens the home page. */
  clickContent(tap: Event): void {
    let element = tap.target as Element | null;
    for (let depth = 0; element && depth < MAX_TAP_DEPTH; depth++, element = element.parentElement) {
      if (!element.hasAttribute('clickPromotionIndex')) continue;
      // otherwise a tapped link would also open
      tap.preventDefault();
      return this.skipAds(1);
    }
  }

  /**
   * Loads the HTML of the advertisement, then hides the splash screen. If the request fails, also opens the home page or, if
   * the shop is closed, the page that says so.
   */
  private loadHtml(): Observable<string | null> {
    const onError = (error: HttpError) => {
      suppressErrorToast(error);
      // after an `upgrade` error, the page for a closed shop opens instead
      if (error.type !== 'upgrade') this.skipAds(0);
    };
    return this.settingRest.html(PAGE_KEY).pipe(
      tap({ error: onError }),
      finalize(() => setTimeout(hideSplashScreen, SPLASH_SCREEN_DELAY_MS)),
      takeUntil(this.left$),
    );
  }

  /** Shows the HTML before the last "#", and starts the countdown that it contains. Without HTML, opens the home page. */
  private showHtml(text: string | null): void {
    this.htmlTxt = text?.slice(0, Math.max(0, text.lastIndexOf('#'))) ?? '';
    if (!this.htmlTxt.trim()) return this.skipAds(0);
    clearTimeout(this.skipTimer);
    this.autoSkipSeconds = AUTO_SKIP_SECONDS;
    this.changeDetector.detectChanges();
    this.initListener();
  }

  /**
   * Despite its name, reads the colour and seconds of the "Skip" button from the advertisement, and starts the countdown.
   * Without seconds, the advertisement stays open.
   */
  private initListener(): void {
    const settings = this.host.querySelector('[skipTime]');
    if (!settings) return;
    this.skipColor = settings.getAttribute('skipColor');
    const seconds = settings.getAttribute('skipTime');
    if (!CommonUtils.isNumeric(seconds)) return;
    this.autoSkipSeconds = parseInt(seconds!, 10);
    this.autoSkipAds();
  }

  /** Counts `autoSkipSeconds` down to 0, then opens the home page. */
  private autoSkipAds(): void {
    this.skipTimer = setTimeout(() => {
      this.autoSkipSeconds--;
      if (this.autoSkipSeconds > 0) this.autoSkipAds();
      else this.skipAds(0);
    }, SECOND_MS);
  }
}

/** Routes of the page. */
export const AdsCouponPageModule: Routes = [{ path: '', component: AdsCouponPage }];
