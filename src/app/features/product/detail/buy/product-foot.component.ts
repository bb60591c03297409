import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { ProductRest } from '../../../../core/rest/product-rest';
import { AreaType } from '../../../../core/search/area-type';
import { AppSharedModule } from '../../../../shared/app-shared';
import { BasePage } from '../../../../shared/base/base-page';
import { ifServerConfirms, Mutation, wasNotRefused } from '../../../../shared/mutation';
import { BuyBarComponent } from '../../../catalogue/shared/purchase/buy-bar.component';
import { HeartComponent } from '../../../wish-lists/shared/heart.component';
import { ProductPageState } from '../product-page-state';

/** Buttons to buy the product or, if it is sold out, to request an in-stock notice. */
@Component({
  selector: 'app-product-foot',
  imports: [AppSharedModule, BuyBarComponent, HeartComponent],
  template: `
    @if (!state.offer) {
      <div class="zv-foot">
        <button type="button" class="zv-btn main" disabled>{{ 'Add To Cart' | zvtranslate }}</button>
      </div>
    } @else if (state.product.base.display || state.isReplacement) {
      <app-buy-bar [purchase]="state" [hasHeart]="!state.isReplacement" (add)="state.add()" />
    } @else {
      <div class="zv-foot">
        <button [zvHeart]="state.product" [disabled]="state.isAboutToChange"></button>
        <button type="button" class="zv-btn" [disabled]="!canRequestNotice" (click)="inStockNotice()">
          <zv-icon class="s" name="notifications-outline" />
          {{ 'In-stock Notice' | zvtranslate }}
        </button>
      </div>
    }
  `,
  host: { role: 'contentinfo' },
})
export class ProductFootComponent extends BasePage {
  readonly state = inject(ProductPageState);
  private readonly noticeRequest = new Mutation();
  private readonly rest = inject(ProductRest);

  /** False until the details have loaded, during a request, and after a successful one. Visitors can always sign in by it. */
  get canRequestNotice(): boolean {
    const { detail } = this.state;
    return !!detail && (detail.needStockNotice || !this.clientInfo.isLogin()) && !this.noticeRequest.isPending;
  }

  /** Requests a notice for when the product is back in stock, after a sign-in if necessary. Then disables the button. */
  inStockNotice(): void {
    const { state } = this;
    const { id } = state.product.base;
    // the page may show another variant by now, or still be loading after a sign-in
    const setCanRequest = (canRequest: boolean) => {
      if (state.detail && state.product.base.id === id) state.detail.needStockNotice = canRequest;
    };
    const isRequested = this.rest
      .newDetailOther(id, AreaType.NormalArea, state.rePid, /* isReplaceProduct */ 0)
      .pipe(map(({ needStockNotice: canStillRequest }) => !canStillRequest));
    this.checkLogin(() =>
      this.noticeRequest.run(this.rest.inStockNotice(id), {
        isSuccess: (response) => !!response && wasNotRefused(response),
        onSuccess: ({ data: canStillRequest }) => setCanRequest(!!canStillRequest),
        onUnknownOutcome: () => ifServerConfirms(isRequested, () => setCanRequest(false)),
      }),
    );
  }
}
