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

/** So long a customer waits for the advertisement, or until the way out is tapped: seconds. */
const AUTO_SKIP_SECONDS = 15;
/** All platforms show the same page. */
const PAGE_KEY = 'IosAds';
const SECOND_MS = 1000;
/** The phone's own picture goes when ours is drawn: milliseconds. */
const SPLASH_SCREEN_DELAY_MS = 200;
/** How deep inside the promotion a tap may land: elements, with the promotion itself. */
const MAX_TAP_DEPTH = 5;

/**
 * A whole screen of the shop's own making, with a way out that may count down. The shop says by attributes of its elements
 * how long it stays (`skipTime`), how the way out is coloured (`skipColor`) and what is the promotion
 * (`clickPromotionIndex`). What does not come, or is empty, holds nobody up.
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
  private readonly changes = inject(ChangeDetectorRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly queue = new TaskQueue();
  private readonly left$ = new Subject<void>();
  private skipTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    this.queue.add('adsHtml', () => this.load()).subscribe((text) => this.show(text));
  }

  /** Also after the phone lay aside, when the seconds of before may still run. */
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

  /** @param toPromotion 1 when the customer wants what the advertisement shows */
  skipAds(toPromotion: 0 | 1): void {
    this.ionViewDidLeave();
    void this.navCtrl.navigateRoot('/tabs/home', { queryParams: { toPromotion }, animated: false, replaceUrl: true });
  }

  clickContent(tap: Event): void {
    let element = tap.target as Element | null;
    for (let depth = 0; element && depth < MAX_TAP_DEPTH; depth++, element = element.parentElement) {
      if (!element.hasAttribute('clickPromotionIndex')) continue;
      // a link inside would open its address as well
      tap.preventDefault();
      return this.skipAds(1);
    }
  }

  private load(): Observable<string | null> {
    const error = (failure: HttpError) => {
      suppressErrorToast(failure);
      // a closed shop has its own page
      if (failure.type !== 'upgrade') this.skipAds(0);
    };
    return this.settingRest.html(PAGE_KEY).pipe(
      tap({ error }),
      finalize(() => setTimeout(hideSplashScreen, SPLASH_SCREEN_DELAY_MS)),
      takeUntil(this.left$),
    );
  }

  /** What follows the last "#" is not part of the page. */
  private show(text: string | null): void {
    this.htmlTxt = text?.slice(0, Math.max(0, text.lastIndexOf('#'))) ?? '';
    if (!this.htmlTxt.trim()) return this.skipAds(0);
    clearTimeout(this.skipTimer);
    this.autoSkipSeconds = AUTO_SKIP_SECONDS;
    this.changes.detectChanges();
    this.initListener();
  }

  /** What the advertisement says of the way out. */
  private initListener(): void {
    const settings = this.host.querySelector('[skipTime]');
    if (!settings) return;
    this.skipColor = settings.getAttribute('skipColor');
    const seconds = settings.getAttribute('skipTime');
    if (!CommonUtils.isNumeric(seconds)) return;
    this.autoSkipSeconds = parseInt(seconds!, 10);
    this.autoSkipAds();
  }

  private autoSkipAds(): void {
    this.skipTimer = setTimeout(() => {
      this.autoSkipSeconds--;
      if (this.autoSkipSeconds > 0) this.autoSkipAds();
      else this.skipAds(0);
    }, SECOND_MS);
  }
}

export const AdsCouponPageModule: Routes = [{ path: '', component: AdsCouponPage }];
