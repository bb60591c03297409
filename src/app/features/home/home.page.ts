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
import { BrandListContentComponent } from '../brands/shared/brand-list-content.component';
import { AdTiles, BLOCKS, ProductStrip } from './home-blocks';
import { HomeContent } from './home-content.service';
import { HomeLinks } from './home-links.service';
import { ProductListHomeComponent } from './product-list-home/product-list-home.component';
import { PromotionIndexContentComponent } from './promotion-index/promotion-index-content.component';
import { AlsoLikeComponent } from './shared/also-like.component';
import { BannersComponent } from './shared/banners.component';
import { HomeBlockComponent } from './shared/home-block.component';
import { tabTarget } from './tab-target';

type Action = () => unknown;

/**
 * The first screen: banners, deals and recommendations, and the contents of the navigation tabs in their place. It also
 * has the session started, on which every other page relies.
 */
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

  /** The tabs that have been chosen before, by their ids: they keep what they loaded. */
  readonly navigationIds = new Set<number>();

  /** What pulling the page down and choosing the tab again do, by the tab's id: its content says so. */
  readonly refreshMap = new Map<number, Action>();
  readonly listInitMap = new Map<number, Action>();

  private readonly start = inject(AppStart);
  private readonly changes = inject(ChangeDetectorRef);

  /** The navigation tab that was chosen last; none stands for the home content. */
  private tabId?: number;
  /** How far each tab was scrolled when it was left. */
  private readonly offsets = new Map<number | undefined, number>();
  private scroller?: HTMLElement;

  @ViewChild(IonContent) private readonly page!: IonContent;

  constructor() {
    super();
    this.analytics.setScreenName('Home');
    this.onSessionChange(() => this.followSession());
    this.listen(AppEvent.Home_Reload, () => void this.comeBack());
    this.listen(AppEvent.Home_Reload_1, () => {
      this.content.isAdsPopupDue = true;
      void this.comeBack();
    });
    // the line is back: nobody should have to ask for it
    inject(Identity)
      .lateResponse$.pipe(takeUntilDestroyed())
      .subscribe(() => this.content.hasFailed && this.initLang());
    // the first answers may be here already
    if (this.content.isStale) void this.reload();
    else this.follow(this.start.current);
  }

  ngAfterViewInit(): void {
    this.content.onPageReady();
    void this.page.getScrollElement().then((scroller) => (this.scroller = scroller));
  }

  /** Position of the navigation tab that shows. A tab that the shop has no more leaves the home content, the first one. */
  get index(): number {
    return Math.max(
      0,
      this.content.navigation.findIndex(({ id }) => id === this.tabId),
    );
  }

  /** The start once more, for what could not be loaded. */
  initLang(): void {
    this.content.dropOutdatedParts();
    this.follow();
  }

  private follow(start = this.start.begin()): void {
    void this.content.loadMissingParts(start);
    void resultInTime(appVersion()).then((version) => version ?? this.newUserSkipCountDown());
  }

  async doHomeRefresh(refresher: HTMLIonRefresherElement): Promise<void> {
    try {
      await (this.index ? this.refreshMap.get(this.tabId!)?.() : this.reload());
    } finally {
      void refresher.complete();
    }
  }

  selectNavigation(index: number, button: HTMLElement): void {
    const tab = index ? this.content.navigation[index] : undefined;
    const target = tab ? tabTarget(tab.cond) : {};
    if (target.route) return openPage(this.navCtrl, target.route);
    if (target.web) return BrowserOpener.open(target.web);
    scrollToCentre(button);
    this.offsets.set(this.tabId, this.scroller?.scrollTop ?? 0);
    this.show(tab?.id);
    if (tab) this.listInitMap.get(tab.id)?.();
  }

  contentOf(index: number): ReturnType<typeof tabTarget>['content'] {
    return tabTarget(this.content.navigation[index].cond).content;
  }

  /** The list works on the tab's own condition, so that the tab finds it again as the customer left it. */
  listCondOf(index: number): SearchCond {
    return (this.content.navigation[index].cond ??= {}) as SearchCond;
  }

  /** Whether the block has something to show, or will have. */
  hasContent(block: ProductStrip | AdTiles): boolean {
    const { responses: answers } = this.content;
    const items = 'kind' in block ? block.products(answers) : block.ads(answers);
    return !!items?.length || (!!block.isExpected && this.content.isPending(block.from)) || this.isMissing(block);
  }

  /** The first block of a part that could not be loaded stands for all of them. */
  isMissing(block: ProductStrip | AdTiles): boolean {
    const { content, blocks } = this;
    if (content.hasFailed || !content.isMissing(block.from)) return false;
    return block === blocks.find(({ isExpected: usual, from }) => usual && from === block.from);
  }

  /** The customer, the language or the currency is another one. A list or promotion in sight follows by itself. */
  private followSession(): void {
    this.content.dropOutdatedParts();
    this.forgetTabs(this.tabId);
    void this.content.loadMissingParts(this.start.current!);
  }

  /** Another page leads to the home content, which the start or a sign-in may have loaded a moment ago. */
  private async comeBack(): Promise<void> {
    this.offsets.delete(undefined);
    this.show();
    if (!this.content.isStale) return;
    this.forgetTabs();
    const isUpToDate = await this.start.prepareReload();
    if (isUpToDate && this.content.isStale) await this.content.load();
  }

  private async reload(): Promise<void> {
    this.forgetTabs();
    if (await this.start.prepareReload()) await this.content.load();
  }

  /** The contents of tabs out of sight load anew when they are next chosen. */
  private forgetTabs(inSight?: number): void {
    for (const id of this.navigationIds) {
      if (id === inSight) continue;
      for (const known of [this.navigationIds, this.refreshMap, this.listInitMap]) known.delete(id);
    }
    this.offsets.clear();
  }

  private show(tabId?: number): void {
    this.tabId = tabId;
    if (tabId !== undefined) this.navigationIds.add(tabId);
    // only what is drawn can be scrolled to
    this.changes.detectChanges();
    this.scrollTo(this.offsets.get(tabId) ?? 0);
  }

  /** Nothing scrolls under another page: then it waits until that has gone. */
  private scrollTo(top: number): void {
    const { scroller } = this;
    if (!scroller) return;
    merge(of(0), fromEvent(document, 'ionViewWillEnter', { capture: true }))
      .pipe(
        filter(() => !!scroller.clientHeight),
        take(1),
        takeUntil(this.destroy$),
      )
      .subscribe(() => scroller.scrollTo({ top }));
  }
}

export const HomeModule: Routes = [{ path: '', component: HomePage }];
