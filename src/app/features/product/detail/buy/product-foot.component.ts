import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { ProductRest } from '../../../../core/rest/product-rest';
import { AreaType } from '../../../../core/search/area-type';
import { AppSharedModule } from '../../../../shared/app-shared';
import { BasePage } from '../../../../shared/base/base-page';
import { ifConfirmed, Mutation, wasNotRefused } from '../../../../shared/mutation';
import { BuyBarComponent } from '../../../catalogue/shared/purchase/buy-bar.component';
import { HeartComponent } from '../../../wish-lists/shared/heart.component';
import { ProductPageState } from '../product-page-state';

/** What to do about the product: buy it, or have the shop tell when it is back. */
@Component({
  selector: 'app-product-foot',
  imports: [AppSharedModule, BuyBarComponent, HeartComponent],
  template: `
    @if (!visit.offer) {
      <div class="zv-foot">
        <button type="button" class="zv-btn main" disabled>{{ 'Add To Cart' | zvtranslate }}</button>
      </div>
    } @else if (visit.product.base.display || visit.isReplacement) {
      <app-buy-bar [purchase]="visit" [hasHeart]="!visit.isReplacement" (add)="visit.add()" />
    } @else {
      <div class="zv-foot">
        <button [zvHeart]="visit.product" [disabled]="visit.isAboutToChange"></button>
        <button type="button" class="zv-btn" [disabled]="!canAsk" (click)="inStockNotice()">
          <zv-icon class="s" name="notifications-outline" />
          {{ 'In-stock Notice' | zvtranslate }}
        </button>
      </div>
    }
  `,
  host: { role: 'contentinfo' },
})
export class ProductFootComponent extends BasePage {
  readonly visit = inject(ProductPageState);
  private readonly asking = new Mutation();
  private readonly rest = inject(ProductRest);

  /** The customer has not asked yet. */
  get canAsk(): boolean {
    return !!this.visit.detail?.needStockNotice && !this.asking.isPending;
  }

  inStockNotice(): void {
    const { visit } = this;
    const { id } = visit.product.base;
    // another variant may be shown by now, or after a sign-in on the way nothing yet
    const know = (canAsk: boolean) => {
      if (visit.detail && visit.product.base.id === id) visit.detail.needStockNotice = canAsk;
    };
    const isAwaited = this.rest
      .newDetailOther(id, AreaType.NormalArea, visit.rePid, 0)
      .pipe(map(({ needStockNotice }) => !needStockNotice));
    this.checkLogin(() =>
      this.asking.run(this.rest.inStockNotice(id), {
        isSuccess: (answer) => !!answer && wasNotRefused(answer),
        onSuccess: ({ data }) => know(!!data),
        onUnknownOutcome: () => ifConfirmed(isAwaited, () => know(false)),
      }),
    );
  }
}
