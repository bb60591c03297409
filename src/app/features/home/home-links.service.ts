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

/** Where taps on the home tab lead, and who hears of them. */
@Injectable()
export class HomeLinks {
  readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly products = inject(ProductActions);
  private readonly info = ClientInfo.instance;
  private readonly analytics = new AnalyticsAdapter();

  /** Tiles that are counted have positions, though only the first ones have one of their own. */
  openTile(ad: HomeAd, { zone, positions }: AdTiles, index: number): void {
    if (positions) this.track(positions[index]);
    this.openAd(ad, zone, positions?.[index]);
  }

  /** A banner or a tile; the list that it opens takes its title. */
  openAd({ cond, url, title }: HomeAd, zone?: string, position?: TrackPosition): void {
    this.analytics.logEvent('HomeZone', { zone, url });
    SearchCond.toCondPage(this, cond && { ...cond, title: cond.title || title }, { position });
  }

  openProduct(product: ProductCard, { zone, position = TrackPosition.None }: ProductStrip): void {
    if (position) this.track(position, { productId: product.base.id });
    if (zone) this.analytics.logEvent('HomeZone', { zone });
    this.products.open(product, position);
  }

  openMore({ cond, path, position, entry, signedIn }: MoreLink): void {
    const { info } = this;
    if (position) this.track(position);
    if (entry) this.track(entry, { type: TrackType.None, customerId: info.customerId || info.cookieCustomerId });
    const open = () => {
      // to a new customer everything is new, wherever the tap was
      const from = entry === TrackPosition.EnterIntoNUser ? undefined : (entry ?? position);
      if (path) openPage(this.navCtrl, path, { position: from });
      else SearchCond.toCondPage(this, cond, { position });
    };
    if (!signedIn || this.info.isLogin()) open();
    else void openSignIn(this.modalCtrl, { callback: (done) => done && open() });
  }

  private track(position = TrackPosition.None, more?: Partial<TrackInfo>): void {
    AppTracker.uploadTrackInfo({ customerId: this.info.customerId, position, type: TrackType.Click, ...more });
  }
}
