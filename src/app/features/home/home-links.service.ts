import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../core/overlay-controllers';
import { HomeAd } from '../../core/records/home';
import { ProductCard } from '../../core/records/product-card';
import { SearchCond } from '../../core/search/search-cond';
import { ClientInfo } from '../../core/session/client-info';
import { openSignIn } from '../../core/session/sign-in-opener';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { openPage } from '../../core/util/open-page';
import { ProductActions } from '../catalogue/pieces/product-actions.service';
import { More, Strip } from './home-blocks';

/** Where taps on the home tab lead, and who hears of them. */
@Injectable()
export class HomeLinks {
  readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly products = inject(ProductActions);
  private readonly info = ClientInfo.instance;
  private readonly analytics = new AnalyticsAdapter();

  /** A banner or a tile; the list that it opens takes its title. */
  openAd({ cond, url, title }: HomeAd, zone?: string, position?: TrackPosition): void {
    this.track(position);
    this.analytics.logEvent('HomeZone', { zone, url });
    SearchCond.toCondPage(this, cond && { ...cond, title: cond.title || title }, { position });
  }

  openProduct(product: ProductCard, { zone, position = TrackPosition.None }: Strip): void {
    this.track(position, product.base.id);
    if (zone) this.analytics.logEvent('HomeZone', { zone });
    this.products.open(product, position);
  }

  openMore({ cond, path, position, signedIn }: More): void {
    this.track(position);
    const open = () => {
      if (path) openPage(this.navCtrl, path, { position });
      else SearchCond.toCondPage(this, cond, { position });
    };
    if (!signedIn || this.info.isLogin()) open();
    else void openSignIn(this.modalCtrl, { callback: (done) => done && open() });
  }

  private track(position?: TrackPosition, productId?: number): void {
    if (!position) return;
    AppTracker.uploadTrackInfo({ customerId: this.info.customerId, position, type: TrackType.Click, productId });
  }
}
