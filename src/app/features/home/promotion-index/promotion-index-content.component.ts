import { Component, EventEmitter, inject, OnInit, Output, ViewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { IndexRest } from '../../../core/rest/index-rest';
import { LinkTarget } from '../../../core/search/link-target';
import { SearchCond } from '../../../core/search/search-cond';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { onSessionChange } from '../../../shared/on-session-change';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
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

  private readonly indexRest = inject(IndexRest);
  readonly promotion = new RecordLoader(() => this.indexRest.promotionHome());
  readonly navCtrl = inject(NavController);

  @ViewChild(LikeProductListComponent) private readonly recommendations?: LikeProductListComponent;

  /** Whether promotion and recommendations have failed. The latter are then hidden, to show only one error. */
  get allFailed(): boolean {
    return !!this.promotion.error && !!this.recommendations?.pager.error;
  }

  constructor() {
    onSessionChange(() => this.promotion.load('session-changed'));
  }

  ngOnInit(): void {
    this.registerRefresh.emit(() => this.reload('pull-to-refresh'));
    this.promotion.load('first-load');
  }

  /** Reloads the promotion, and retries failed recommendations. Resolves when the promotion has loaded or failed. */
  async reload(reason: LoadReason): Promise<void> {
    if (this.recommendations?.pager.error) this.recommendations.pager.next();
    this.promotion.load(reason);
    await this.promotion.finished;
  }

  /** Opens the target of a banner or category, usually a product list. Without a target, opens the home tab. */
  toSearchCondPage(cond: Partial<SearchCond> | undefined): void {
    // a unique URL, because the usual one opens nothing if the promotion page is already open
    if (Number(cond?.type) === LinkTarget.Promotion) openPage(this.navCtrl, `promotion-index/${Date.now()}`);
    else SearchCond.toCondPage(this, cond);
  }
}
