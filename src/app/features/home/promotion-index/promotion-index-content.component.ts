import { Component, EventEmitter, inject, OnInit, Output, ViewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { HttpError } from '../../../core/http/http-error';
import { HomeAd, PromotionHomeData } from '../../../core/records/home';
import { IndexRest } from '../../../core/rest/index-rest';
import { LinkTarget } from '../../../core/search/link-target';
import { SearchCond } from '../../../core/search/search-cond';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { onSessionChange } from '../../../shared/on-session-change';
import { LatestRequest } from '../../../shared/request-guards';
import { LikeProductListComponent } from '../../catalogue/shared/like-product-list.component';
import { BannersComponent } from '../shared/banners.component';

/** The current promotion: banners, categories and endless recommendations. Used inside of a page. */
@Component({
  selector: 'app-promotion-index-content',
  imports: [AppSharedModule, BannersComponent, LazyImageDirective, LikeProductListComponent],
  templateUrl: './promotion-index-content.component.html',
  styleUrl: './promotion-index-content.component.css',
})
export class PromotionIndexContentComponent implements OnInit {
  /** Emits the callback for a pull-to-refresh. */
  @Output() readonly registerRefresh = new EventEmitter<() => Promise<void>>();

  // both undefined until the first response
  adses?: HomeAd[];
  recommendCategories?: HomeAd[];
  hasFailed = false;

  readonly navCtrl = inject(NavController);
  private readonly indexRest = inject(IndexRest);
  private readonly latestRequest = new LatestRequest();

  @ViewChild(LikeProductListComponent) private readonly recommendations?: LikeProductListComponent;

  get isLoading(): boolean {
    return !this.adses && !this.hasFailed;
  }

  /** Whether promotion and recommendations have failed. The latter are then hidden, to show only one error. */
  get allFailed(): boolean {
    return !this.adses && this.hasFailed && !!this.recommendations?.pager.error;
  }

  constructor() {
    onSessionChange(() => {
      this.adses = this.recommendCategories = undefined;
      void this.reload();
    });
  }

  ngOnInit(): void {
    this.registerRefresh.emit(() => this.reload());
    void this.reload();
  }

  /** Reloads the promotion, and retries failed recommendations. Resolves when the promotion has loaded or failed. */
  reload(): Promise<void> {
    this.hasFailed = false;
    if (this.recommendations?.pager.error) this.recommendations.pager.next();
    const request = this.latestRequest.switchTo(this.indexRest.promotionHome());
    const onError = (error?: HttpError) => {
      this.hasFailed = true;
      // without old data, the page shows the error itself, so no toast is needed
      if (error) error.isHandled = !this.adses;
    };
    return new Promise((resolve) => {
      request.subscribe({ next: (data) => (data ? this.showPromotion(data) : onError()), error: onError }).add(resolve);
    });
  }

  /** Opens the target of a banner or category, usually a product list. Without a target, opens the home tab. */
  toSearchCondPage(cond: Partial<SearchCond> | undefined): void {
    // a unique URL, because the usual one opens nothing if the promotion page is already open
    if (Number(cond?.type) === LinkTarget.Promotion) openPage(this.navCtrl, `promotion-index/${Date.now()}`);
    else SearchCond.toCondPage(this, cond);
  }

  private showPromotion({ adses, recommendCategories }: PromotionHomeData): void {
    this.adses = adses ?? [];
    this.recommendCategories = recommendCategories ?? [];
  }
}
