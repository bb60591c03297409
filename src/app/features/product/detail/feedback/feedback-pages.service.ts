import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../../../core/overlay-controllers';
import { PageArguments } from '../../../../core/page-arguments';
import { ClientInfo } from '../../../../core/session/client-info';
import { openSignIn } from '../../../../core/session/sign-in-opener';
import { AppTracker } from '../../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../../core/tracking/codes';
import { openPage } from '../../../../core/util/open-page';
import { ProductPageState } from '../product-page-state';

type FeedbackPage = 'featured-reviews-list' | 'customer-questions-list' | 'customer-imgs-list';

/** The ways from a product's page to all that customers say about it. They are for members. */
@Injectable()
export class FeedbackPages {
  private readonly visit = inject(ProductPageState);
  private readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly handOver = inject(PageArguments);
  private readonly info = ClientInfo.instance;

  /** The page finds the product's record under the key in its query. */
  open(page: FeedbackPage, position: TrackPosition): void {
    this.requireSignIn(position, () => {
      const { product } = this.visit;
      openPage(this.navCtrl, page, { productId: product.base.id, product: this.handOver.store(product), position });
    });
  }

  requireSignIn(position: TrackPosition, go: () => void): void {
    const enter = () => {
      AppTracker.uploadTrackInfo({ customerId: this.info.customerId, position, type: TrackType.Click });
      go();
    };
    if (this.info.isLogin()) enter();
    else void openSignIn(this.modalCtrl, { callback: enter });
  }
}
