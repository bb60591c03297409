import { AfterViewInit, ChangeDetectorRef, Component, inject, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { filter, fromEvent, merge, of, take, takeUntil } from 'rxjs';
import { SearchCond } from '../../core/search/search-cond';
import { AppStart } from '../../core/session/app-start.service';
import { AppEvent } from '../../core/session/event-bus';
import { Identity } from '../../core/session/identity.service';
import { resultInTime } from '../../core/session/result-in-time';
import { BrowserOpener } from '../../core/util/browser-opener';
import { openPage } from '../../core/util/open-page';
import { appVersion } from '../../platform/device';
import { BasePage } from '../../shared/base/base-page';
import { LazyImageDirective } from '../../shared/directives/lazy-image.directive';
import { PageButtonsDirective } from '../../shared/floating-buttons/page-buttons.directive';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { scrollToCentre } from '../../shared/scroll-to-centre';
import { LoadReason } from '../../shared/stale-data-policy';
import { BrandListContentComponent } from '../brands/shared/brand-list-content.component';
import { AdTiles, BLOCKS, ProductStrip } from './home-blocks';
import { HomeContent } from './home-content.service';
import { HomeLinks } from './home-links.service';
import { HomePopUps } from './home-pop-ups.service';
import { ProductListHomeComponent } from './product-list-home/product-list-home.component';
import { PromotionIndexContentComponent } from './promotion-index/promotion-index-content.component';
import { AlsoLikeComponent } from './shared/also-like.component';
import { BannersComponent } from './shared/banners.component';
import { HomeBlockComponent } from './shared/home-block.component';
import { tabTarget } from './tab-target';

type Callback = () => unknown;

/** The home tab. Its navigation bar replaces the home content by other content, such as a product list. */
@Component({
  selector: 'app-home',
  imports: [
    ...PAGE_IMPORTS,
    AlsoLikeComponent,
    BannersComponent,
    BrandListContentComponent,
    HomeBlockComponent,
    IonRefresher,
    IonRefresherContent,
    LazyImageDirective,
    PageButtonsDirective,
    ProductListHomeComponent,
    PromotionIndexContentComponent,
  ],
  providers: [HomeLinks],
  templateUrl: './home.page.html',
  styleUrl: './home.page.css',
})
export class HomePage extends BasePage implements AfterViewInit {
  readonly blocks = BLOCKS;
  readonly content = inject(HomeContent);
  readonly links = inject(HomeLinks);

  /** Ids of the navigation tabs that were opened. Their contents stay loaded. */
  readonly navigationIds = new Set<number>();

  /** Functions that reload the contents of the tabs after a pull-to-refresh, by tab id. */
  readonly refreshMap = new Map<number, Callback>();
  /** Functions of the product lists to call when their tab is selected again, by tab id. */
  readonly listInitMap = new Map<number, Callback>();

  private readonly appStart = inject(AppStart);
  private readonly popUps = inject(HomePopUps);
  private readonly changeDetector = inject(ChangeDetectorRef);

  /** Id of the selected navigation tab, undefined for the home content. */
  private tabId?: number;
  /** Scroll position of each tab when it was left, by tab id. */
  private readonly scrollOffsets = new Map<number | undefined, number>();
  private scrollElement?: HTMLElement;

  @ViewChild(IonContent) private readonly page!: IonContent;

  constructor() {
    super();
    this.analytics.setScreenName('Home');
    this.onSessionChange(() => this.onSessionChanged());
    this.listen(AppEvent.Home_Reload, () => void this.returnToHome());
    this.listen(AppEvent.Home_Reload_1, () => {
      this.popUps.areAdsDue = true;
      void this.returnToHome();
    });
    // the network is back, so retry without a tap
    inject(Identity)
      .lateResponse$.pipe(takeUntilDestroyed())
      .subscribe(() => this.content.parts.main.error && this.initLang());
    // the start-up page has begun to load the content, perhaps long ago
    if (this.content.isStale) void this.reload('refresh');
    else this.loadMissing(this.appStart.current);
  }

  ngAfterViewInit(): void {
    this.popUps.onPageReady();
    void this.page.getScrollElement().then((scrollElement) => (this.scrollElement = scrollElement));
  }

  /** Index of the visible navigation tab. If the server has removed the tab, 0: the home content. */
  get index(): number {
    return Math.max(
      0,
      this.content.navigation.findIndex(({ id }) => id === this.tabId),
    );
  }

  /** Repeats the start of the session, and loads the missing parts of the home content. */
  initLang(): void {
    this.content.clearErrors();
    this.loadMissing();
  }

  /**
   * Loads the missing parts of the home content. In a browser, may also open the page for new customers.
   * @param appStart start of the session to wait for. By default, the session is started again.
   */
  private loadMissing(appStart = this.appStart.begin()): void {
    void this.content.loadMissing(appStart);
    // only browsers have no app version
    void resultInTime(appVersion()).then((version) => version ?? this.newUserSkipCountDown());
  }

  /** Reloads the selected tab, and then hides the refresher. Doesn't wait for a product list. */
  async doHomeRefresh(refresher: HTMLIonRefresherElement): Promise<void> {
    try {
      await (this.index ? this.refreshMap.get(this.tabId!)?.() : this.reload('pull-to-refresh'));
    } finally {
      void refresher.complete();
    }
  }

  /**
   * Shows the content of a navigation tab, or opens the page to which the tab leads. Index 0 is the home content.
   * @param button the tapped button, which is scrolled to the centre of the navigation bar
   */
  selectNavigation(index: number, button: HTMLElement): void {
    const tab = index ? this.content.navigation[index] : undefined;
    const target = tab ? tabTarget(tab.cond) : {};
    if (target.route) return openPage(this.navCtrl, target.route);
    if (target.web) return BrowserOpener.open(target.web);
    scrollToCentre(button);
    this.scrollOffsets.set(this.tabId, this.scrollElement?.scrollTop ?? 0);
    this.showTab(tab?.id);
    if (tab) this.listInitMap.get(tab.id)?.();
  }

  /** Returns which content a tab shows in place of the home content, undefined if it leads to another page. */
  contentOf(index: number): ReturnType<typeof tabTarget>['content'] {
    return tabTarget(this.content.navigation[index].cond).content;
  }

  /** Returns the search condition of a tab. Stores a missing one, since the template must always get the same object. */
  listCondOf(index: number): SearchCond {
    return (this.content.navigation[index].cond ??= {}) as SearchCond;
  }

  /** Whether the block shows anything: its content, a skeleton if `isExpected`, or the error of its part. */
  isBlockShown(block: ProductStrip | AdTiles): boolean {
    const { parts, responses } = this.content;
    const items = 'kind' in block ? block.products(responses) : block.ads(responses);
    return !!items?.length || (!!block.isExpected && parts[block.part].isPending) || this.showsError(block);
  }

  /**
   * Whether the block shows the error of its part. Only one block of each part does, and none if the main part has failed.
   */
  showsError(block: ProductStrip | AdTiles): boolean {
    const { parts } = this.content;
    if (parts.main.error || !parts[block.part].error) return false;
    return block === this.blocks.find(({ isExpected, part }) => isExpected && part === block.part);
  }

  /**
   * Reloads the outdated parts of the home content, and removes the contents of the hidden tabs. The content of the visible
   * tab reloads by itself.
   */
  private onSessionChanged(): void {
    this.dropTabContents(this.tabId);
    void this.content.loadMissing(this.appStart.current!);
  }

  /** Shows the home content from its top. If it is stale, reloads it and removes the contents of the other tabs. */
  private async returnToHome(): Promise<void> {
    this.scrollOffsets.delete(undefined);
    this.showTab();
    if (!this.content.isStale) return;
    this.dropTabContents();
    const canReload = await this.appStart.prepareReload();
    if (canReload && this.content.isStale) await this.content.reload('refresh');
  }

  /** Removes the contents of the other tabs, and reloads the home content unless the app must be updated first. */
  private async reload(reason: LoadReason): Promise<void> {
    this.dropTabContents();
    if (await this.appStart.prepareReload()) await this.content.reload(reason);
  }

  /** Removes the contents of all navigation tabs except `keptTabId`, and forgets all scroll positions. */
  private dropTabContents(keptTabId?: number): void {
    for (const id of this.navigationIds) {
      if (id === keptTabId) continue;
      for (const collection of [this.navigationIds, this.refreshMap, this.listInitMap]) collection.delete(id);
    }
    this.scrollOffsets.clear();
  }

  /** Shows the content of a tab at its last scroll position. Without an id, shows the home content. */
  private showTab(tabId?: number): void {
    this.tabId = tabId;
    if (tabId !== undefined) this.navigationIds.add(tabId);
    // render the tab before scrolling
    this.changeDetector.detectChanges();
    this.scrollTo(this.scrollOffsets.get(tabId) ?? 0);
  }

  /** Scrolls the page. If another page covers it, waits until it is visible again: a hidden page can't be scrolled. */
  private scrollTo(top: number): void {
    const { scrollElement } = this;
    if (!scrollElement) return;
    merge(of(0), fromEvent(document, 'ionViewWillEnter', { capture: true }))
      .pipe(
        filter(() => !!scrollElement.clientHeight),
        take(1),
        takeUntil(this.destroy$),
      )
      .subscribe(() => scrollElement.scrollTo({ top }));
  }
}

export const HomeModule: Routes = [{ path: '', component: HomePage }];
