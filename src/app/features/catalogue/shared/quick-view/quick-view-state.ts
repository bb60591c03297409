import { inject } from '@angular/core';
import { HttpError } from '../../../../core/http/http-error';
import { ProductVariants, SmallDetailResult } from '../../../../core/records/product-detail';
import { ProductRest } from '../../../../core/rest/product-rest';
import { ToastHelper } from '../../../../core/toast-helper';
import { isRenderable } from '../../../../shared/product-cards';
import { Offer, picturesOf, VariantRowName, withPromotionEnd } from '../purchase/offer';
import { Purchase } from '../purchase/purchase';

export class QuickViewState extends Purchase {
  /** Whether the last load has failed or found no product. */
  hasFailed = false;

  private productId?: number;
  private readonly rest = inject(ProductRest);
  private readonly toasts = inject(ToastHelper);

  loadProduct(productId: number): void {
    this.productId = productId;
    this.reload();
  }

  /** Shows a skeleton and loads the product again. Sets `hasFailed` after an error. Does nothing before `loadProduct()`. */
  reload(): void {
    if (!this.productId) return;
    this.hasFailed = false;
    this.offer = this.pendingVariantId = undefined;
    this.latestLoad.switchTo(this.rest.smallDetail(this.productId)).subscribe({
      next: (detail) => {
        if (detail && isRenderable(detail.product))
          this.offer = { ...withPromotionEnd(detail), originalImges: picturesOf(detail) };
        else this.hasFailed = true;
      },
      error: (error: HttpError) => (this.hasFailed = error.isHandled = true),
    });
  }

  /** Loads a variant that was tapped in `row`, and shows it. If that fails, shows a message and keeps the old variant. */
  protected override loadVariant(productId: number, row: VariantRowName): void {
    this.latestLoad.switchTo(this.rest.smallDetail(productId)).subscribe({
      next: (detail) => {
        this.pendingVariantId = undefined;
        if (detail && isRenderable(detail.product)) this.showVariant(detail, row);
        else void this.toasts.show('System error!');
      },
      error: () => (this.pendingVariantId = undefined),
    });
  }

  /**
   * Shows a loaded variant with its minimum quantity. The tapped `row` keeps its choices and their order, unless it shows
   * colours by name.
   */
  private showVariant(detail: SmallDetailResult, row: VariantRowName): void {
    const isNamedColour = row === 'collectives' && detail.showColor;
    const kept: Partial<ProductVariants> = isNamedColour ? {} : { [row]: (this.offer as Offer)[row] };
    this.offer = { ...withPromotionEnd(detail), ...kept, originalImges: picturesOf(detail) };
    this.productId = detail.product.base.id;
    this.qty = this.minQty;
  }
}
