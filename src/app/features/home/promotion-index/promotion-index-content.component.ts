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

/** The shop's current promotion, inside the scrolled content of a page: banners, categories, products without end. */
@Component({
  selector: 'app-promotion-index-content',
  imports: [AppSharedModule, BannersComponent, LazyImageDirective, LikeProductListComponent],
  templateUrl: './promotion-index-content.component.html',
  styleUrl: './promotion-index-content.component.css',
})
export class PromotionIndexContentComponent implements OnInit {
  /** Once, at the start: what pulling the page down runs. The promise ends with the request, however that ends. */
  @Output() readonly registerRefresh = new EventEmitter<() => Promise<void>>();

  // absent until the first answer
  adses?: HomeAd[];
  recommendCategories?: HomeAd[];
  hasFailed = false;

  readonly navCtrl = inject(NavController);
  private readonly indexRest = inject(IndexRest);
  private readonly latest = new LatestRequest();

  @ViewChild(LikeProductListComponent) private readonly stream?: LikeProductListComponent;

  get isLoading(): boolean {
    return !this.adses && !this.hasFailed;
  }

  /** Nothing has come at all: one message and one button are enough. */
  get allFailed(): boolean {
    return !this.adses && this.hasFailed && !!this.stream?.pager.error;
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

  /** What is on screen stays until the answer is there, and for good when none comes. */
  reload(): Promise<void> {
    this.hasFailed = false;
    if (this.stream?.pager.error) this.stream.pager.next();
    const request = this.latest.switchTo(this.indexRest.promotionHome());
    const fail = (failure?: HttpError) => {
      this.hasFailed = true;
      if (failure) failure.isHandled = !this.adses;
    };
    return new Promise((ended) => {
      request.subscribe({ next: (answer) => (answer ? this.show(answer) : fail()), error: fail }).add(ended);
    });
  }

  toSearchCondPage(cond: Partial<SearchCond> | undefined): void {
    // a promotion inside the promotion: only an address of its own makes a new page
    if (Number(cond?.type) === LinkTarget.Promotion) openPage(this.navCtrl, `promotion-index/${Date.now()}`);
    else SearchCond.toCondPage(this, cond);
  }

  private show({ adses, recommendCategories }: PromotionHomeData): void {
    this.adses = adses ?? [];
    this.recommendCategories = recommendCategories ?? [];
  }
}
