import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../core/overlay-controllers';
import { HomeAd } from '../../core/records/home';
import { ProductCard } from '../../core/records/product-card';
import { TrackInfo } from '../../core/records/reports';
import { SearchCond } from '../../core/search/search-cond';
import { ClientInfo } from '../../core/session/client-info';
import { openSignIn } from '../../core/session/sign-in-opener';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { openPage } from '../../core/util/open-page';
import { ProductActions } from '../catalogue/shared/product-actions.service';
import { AdTiles, MoreLink, ProductStrip } from './home-blocks';

/** Opens the targets of taps on the home tab, and tracks the taps. */
@Injectable()
export class HomeLinks {
  readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly productActions = inject(ProductActions);
  private readonly info = ClientInfo.instance;
  private readonly analytics = new AnalyticsAdapter();

  /** Opens the target of a tile, and tracks the tap. */
  openTile(ad: HomeAd, { zone, positions }: AdTiles, index: number): void {
    if (positions) this.track(positions[index]);
    this.openAd(ad, zone, positions?.[index]);
  }

  /**
   * Opens the target of a banner or tile, and reports the tap to the analytics.
   * @param position tracking code that the opened page gets
   */
  openAd({ cond, url, title }: HomeAd, zone?: string, position?: TrackPosition): void {
    this.analytics.logEvent('HomeZone', { zone, url });
    SearchCond.toCondPage(this, cond && { ...cond, title: cond.title || title }, { position });
  }

  /** Opens the page of a product. For some blocks, also tracks the tap. */
  openProduct(product: ProductCard, { zone, position = TrackPosition.None }: ProductStrip): void {
    if (position) this.track(position, { productId: product.base.id });
    if (zone) this.analytics.logEvent('HomeZone', { zone });
    this.productActions.open(product, position);
  }

  /**
   * Opens the page `path` of a "More" button or, without a path, the products that match `cond`. Visitors may have to sign in
   * first. For some blocks, also tracks the tap.
   */
  openMore({ cond, path, position, pageEntryPosition, requiresSignIn }: MoreLink): void {
    const { info } = this;
    if (position) this.track(position);
    if (pageEntryPosition)
      this.track(pageEntryPosition, { type: TrackType.None, customerId: info.customerId || info.cookieCustomerId });
    const open = () => {
      // the page for new customers takes no position
      const pagePosition =
        pageEntryPosition === TrackPosition.EnterIntoNUser ? undefined : (pageEntryPosition ?? position);
      if (path) openPage(this.navCtrl, path, { position: pagePosition });
      else SearchCond.toCondPage(this, cond, { position });
    };
    if (!requiresSignIn || this.info.isLogin()) open();
    else void openSignIn(this.modalCtrl, { callback: (isSignedIn) => isSignedIn && open() });
  }

  private track(position = TrackPosition.None, extra?: Partial<TrackInfo>): void {
    AppTracker.uploadTrackInfo({ customerId: this.info.customerId, position, type: TrackType.Click, ...extra });
  }
}
