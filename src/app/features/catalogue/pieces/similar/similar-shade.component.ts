/*
 * Offers two buttons over a product: one hides the overlay, the other looks for similar products
 * by the product's picture. Whether the overlay is open is a flag on the product object itself,
 * which is shared with whoever passed it in. A search closes the overlay, trades the picture's
 * address for a key and opens the result page with that key.
 */
import { Component, inject, Input } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastHelper } from '../../../../core/toast-helper';
import { ProductCard } from '../../../../core/records/product-card';
import { ProductRest } from '../../../../core/rest/product-rest';
import { openPage } from '../../../../core/util/open-page';
import { AppSharedModule } from '../../../../shared/app-shared';
import { whileLoading } from '../../../../shared/while-loading';

/** The open overlay: a tap beside its button closes it. */
@Component({
  selector: 'app-similar-shade',
  imports: [AppSharedModule],
  template: `
    <button type="button" class="shade" [attr.aria-label]="'close' | zvtranslate" (click)="close()">
      <zv-icon name="close-outline" />
    </button>
    <button type="button" class="search" (click)="search()">
      <zv-icon class="s" name="scan-outline" />
      <span class="zv-wrap">{{ 'Find Similar' | zvtranslate }}</span>
    </button>
  `,
  styleUrl: './similar-shade.component.css',
})
export class SimilarShadeComponent {
  @Input({ required: true }) product!: ProductCard;

  private readonly productRest = inject(ProductRest);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);
  private readonly loading = inject(LoadingController);

  close(): void {
    this.product.similarShow = false;
  }

  /** The shop finds by a key, which it gives for the address of a picture. */
  search(): void {
    // Comes before the request, so the overlay is gone whatever the answer is.
    this.close();
    const request = this.productRest.uploadSimileSearchImg(this.product.base.image, `photo_${Date.now()}.jpg`);
    whileLoading(this.loading, request).subscribe({
      next: (answer) => {
        // The time in the path gives a later search a different address. An answer without a key
        // opens no page.
        if (answer?.data) openPage(this.navCtrl, `/img-search-list/${Date.now()}`, { key: answer.data });
        else void this.toasts.show('System error!');
      },
      // Without a handler RxJS would report the failure as an unhandled error.
      error: () => undefined,
    });
  }
}
