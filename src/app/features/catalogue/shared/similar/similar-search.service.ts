import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ProductRest } from '../../../../core/rest/product-rest';
import { ToastHelper } from '../../../../core/toast-helper';
import { openPage } from '../../../../core/util/open-page';
import { SubmitGuard } from '../../../../shared/request-guards';
import { withLoadingIndicator } from '../../../../shared/with-loading-indicator';

@Injectable({ providedIn: 'root' })
export class SimilarSearch {
  private readonly productRest = inject(ProductRest);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);
  private readonly loading = inject(LoadingController);
  private readonly guard = new SubmitGuard();

  /** Searches for similar products by the URL of a picture, and opens the page with the results. */
  searchByPicture(picture: string): void {
    const request = this.productRest.uploadSimileSearchImg(picture, `photo_${Date.now()}.jpg`);
    this.guard.exhaust(withLoadingIndicator(this.loading, request)).subscribe({
      next: (response) => {
        if (response?.data) openPage(this.navCtrl, `/img-search-list/${Date.now()}`, { key: response.data });
        else void this.toasts.show('System error!');
      },
      error: () => undefined,
    });
  }
}
