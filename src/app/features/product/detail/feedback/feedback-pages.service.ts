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

@Injectable()
export class FeedbackPages {
  private readonly state = inject(ProductPageState);
  private readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly pageArguments = inject(PageArguments);
  private readonly info = ClientInfo.instance;

  /** After a sign-in if necessary, tracks the tap and opens all reviews, questions or photos of the product. */
  open(page: FeedbackPage, position: TrackPosition): void {
    this.requireSignIn(position, () => {
      const { product } = this.state;
      openPage(this.navCtrl, page, {
        productId: product.base.id,
        product: this.pageArguments.store(product),
        position,
      });
    });
  }

  /** After a sign-in if necessary, tracks the tap and runs the action. */
  requireSignIn(position: TrackPosition, action: () => void): void {
    const trackAndRun = () => {
      AppTracker.uploadTrackInfo({ customerId: this.info.customerId, position, type: TrackType.Click });
      action();
    };
    if (this.info.isLogin()) trackAndRun();
    else void openSignIn(this.modalCtrl, { callback: trackAndRun });
  }
}
