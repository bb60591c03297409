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

/** Milliseconds that the home tab waits for what it shows. On a slow line it comes without. */
const MAX_CONTENT_WAIT_MS = 700;
/** Milliseconds after which the phone's first picture goes in any case. */
const MAX_SPLASH_MS = 1500;

const isNextPage = (event: Event) => event instanceof NavigationEnd && !event.url.startsWith('/start-up');
const isEnd = (event: Event) => [NavigationEnd, NavigationCancel, NavigationError].some((end) => event instanceof end);

/** What the customer sees until the home tab is there. */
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
  private readonly goods: Promise<unknown>;
  private readonly router = inject(Router);

  constructor() {
    // while this page shows, the session starts, and the next pages and what they show come
    const start = inject(AppStart).begin();
    const injector = inject(Injector);
    this.goods = import('../../features/home/home-content.service').then((m) =>
      injector.get(m.HomeContent).loadForStart(start),
    );
    // the phone's own first picture lies over this page, and over whichever comes next until it is told to go
    this.router.events.pipe(filter(isNextPage), take(1)).subscribe(hideSplashScreen);
    // an Android phone draws nothing below it, and the way to the next page may wait for a frame
    setTimeout(hideSplashScreen, MAX_SPLASH_MS);
    void import('../tabs/tabs.page');
    void import('../../features/home/home.page');
  }

  async ionViewDidEnter(): Promise<void> {
    // a page drawn once, with its goods, stands sooner than one drawn empty before
    await Promise.race([
      this.goods.catch(() => undefined),
      new Promise((resolve) => setTimeout(resolve, MAX_CONTENT_WAIT_MS)),
    ]);
    // a link or a message may lead elsewhere by now, or to a page that asks for a sign-in and doesn't open
    await whenNavigated();
    // and so may the browser's own address
    while (this.router.currentNavigation()) await firstValueFrom(this.router.events.pipe(filter(isEnd)));
    if (this.router.url.startsWith('/start-up')) void this.navCtrl.navigateRoot('/tabs/home', { replaceUrl: true });
  }

  async ionViewDidLeave(): Promise<void> {
    const loadTime = Date.now() - this.startTime;
    reportLoadTime(PageType.StartUpPage, loadTime, { customerId: await this.storage.getCustomerId() });
  }
}
