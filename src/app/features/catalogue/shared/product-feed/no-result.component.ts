import { Component, inject, Input, OnInit } from '@angular/core';
import { ProductRest } from '../../../../core/rest/product-rest';
import { AppTracker } from '../../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../../core/tracking/codes';
import { openHelpPage } from '../../../../core/util/help-page';
import { openPage } from '../../../../core/util/open-page';
import { AppSharedModule } from '../../../../shared/app-shared';
import { BasePage } from '../../../../shared/base/base-page';
import { CameraOpener } from '../../../../shared/camera/camera-opener.service';
import { onViewedProductsDeleted } from '../../../../shared/on-viewed-products-deleted';
import { RecordLoader } from '../../../../shared/record-loader';
import { LoadReason } from '../../../../shared/stale-data-policy';
import { LikeProductListComponent } from '../like-product-list.component';
import { RecommendProductComponent } from '../recommend-product.component';

/** Shown instead of an empty product list. After a search it also offers help, viewed and recommended products. */
@Component({
  selector: 'app-no-result',
  imports: [AppSharedModule, LikeProductListComponent, RecommendProductComponent],
  templateUrl: './no-result.component.html',
  styleUrl: './no-result.component.css',
})
export class NoResultComponent extends BasePage implements OnInit {
  /** Undefined if the list is not a search. */
  @Input() keyword?: string;

  readonly camera = inject(CameraOpener);

  private readonly productRest = inject(ProductRest);
  /** Recently viewed products. */
  readonly history = new RecordLoader(() => {
    const { customerId, currencyId } = this.clientInfo;
    return this.productRest.getRecentlyVieweds(customerId, currencyId);
  });

  constructor() {
    super();
    this.onSessionChange(() => this.loadHistory('session-changed'));
    onViewedProductsDeleted((withoutDeleted) => (this.history.value = withoutDeleted(this.history.value)));
  }

  ngOnInit(): void {
    this.loadHistory('first-load');
  }

  /** Opens the help page where customers can request a missing item. */
  toHelpCenter(): void {
    openHelpPage('askForGoods');
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }

  /** Opens all viewed products, after a sign-in if needed, and tracks the tap. */
  toHistory(): void {
    // the same tracking code as for the link on the product page
    const position = TrackPosition.RecentlyViewedDETAILMORE;
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
    this.checkLogin(() => openPage(this.navCtrl, 'history-browsing', { position }));
  }

  /** Loads the viewed products after a search, if the customer is signed in. Otherwise removes them. */
  private loadHistory(reason: LoadReason): void {
    if (this.keyword && this.clientInfo.isLogin()) this.history.load(reason);
    else this.history.clear();
  }
}
