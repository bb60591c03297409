import { Component, inject, Injector } from '@angular/core';
import { ActivatedRoute, Event, NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, take } from 'rxjs';
import { AppStart } from '../../core/session/app-start.service';
import { StorageService } from '../../core/storage/storage.service';
import { PageType } from '../../core/tracking/codes';
import { reportLoadTime } from '../../core/tracking/report-load-time';
import { whenNavigated } from '../../core/util/navigation-queue';
import { hideSplashScreen } from '../../platform/splash-screen';

/** On a slow network, the home tab opens without its content after this time. */
const MAX_CONTENT_WAIT_MS = 700;
/** The native splash screen is hidden after this time in any case. */
const MAX_SPLASH_MS = 1500;

const isNextPage = (event: Event) => event instanceof NavigationEnd && !event.url.startsWith('/start-up');
const isNavigationEnd = (event: Event) =>
  [NavigationEnd, NavigationCancel, NavigationError].some((end) => event instanceof end);

/** Shows the logo until the home tab opens, and loads the session and the home tab meanwhile. */
@Component({
  selector: 'app-start-up',
  template: ` <img src="assets/zorva.svg" alt="" width="200" height="200" /> `,
  styles: `
    :host {
      align-items: center;
      background: var(--zv-green);
    }
    img {
      margin-top: 100px;
    }
  `,
})
export class StartUpPage {
  private readonly navCtrl = inject(NavController);
  private readonly storage = inject(StorageService);
  private readonly startTime = Number(inject(ActivatedRoute).snapshot.queryParams['time']);
  private readonly homeContent: Promise<unknown>;
  private readonly router = inject(Router);

  constructor() {
    const start = inject(AppStart).begin();
    const injector = inject(Injector);
    this.homeContent = import('../../features/home/home-content.service').then((m) =>
      injector.get(m.HomeContent).loadMissing(start),
    );
    this.router.events.pipe(filter(isNextPage), take(1)).subscribe(hideSplashScreen);
    // the navigation may itself wait for a frame, which Android doesn't draw before the splash screen is hidden
    setTimeout(hideSplashScreen, MAX_SPLASH_MS);
    void import('../tabs/tabs.page');
    void import('../../features/home/home.page');
  }

  /**
   * Opens the home tab when its content has loaded, or after a short time without it. Does nothing if another page has
   * opened.
   */
  async ionViewDidEnter(): Promise<void> {
    // rendering the home tab once, with its content, is faster than rendering it empty first
    await Promise.race([
      this.homeContent.catch(() => undefined),
      new Promise((resolve) => setTimeout(resolve, MAX_CONTENT_WAIT_MS)),
    ]);
    // a link or a push message may be opening another page, which the login guard may still refuse
    await whenNavigated();
    // navigations by the browser's address bar are not in the app's navigation queue
    while (this.router.currentNavigation()) await firstValueFrom(this.router.events.pipe(filter(isNavigationEnd)));
    if (this.router.url.startsWith('/start-up')) void this.navCtrl.navigateRoot('/tabs/home', { replaceUrl: true });
  }

  async ionViewDidLeave(): Promise<void> {
    const loadTime = Date.now() - this.startTime;
    reportLoadTime(PageType.StartUpPage, loadTime, { customerId: await this.storage.getCustomerId() });
  }
}
