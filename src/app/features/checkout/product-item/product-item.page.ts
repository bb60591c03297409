import { Component, inject, Input, OnChanges } from '@angular/core';
import { Routes } from '@angular/router';
import { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { CartLine } from '../../../core/records/cart';
import { CheckoutCounts } from '../../../core/records/checkout';
import { PageData } from '../../../core/response-state';
import { AppSharedModule } from '../../../shared/app-shared';
import { fillMissingProduct } from '../../../shared/cart/fill-missing-product';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { ProductItemListPage, ProductItemListProps } from './product-item-list.page';

/** Shows the first items of the order, and a button for all. */
@Component({
  selector: 'app-product-item',
  imports: [AppSharedModule, LazyImageDirective],
  template: `
    @if (datas.length) {
      <div class="zv-peek">
        @for (line of datas.slice(0, 3); track line.id) {
          <span class="zv-pic"><img [data-original]="line.base.image" alt="" /></span>
        }
        <button type="button" (click)="more()">{{ count }} {{ 'items' | zvtranslate: count }} &gt;</button>
      </div>
    }
  `,
  styles: `
    button {
      grid-column: -2;
      min-height: var(--zv-touch);
      font: var(--zv-small);
      font-weight: 600;
      text-align: right;
    }
  `,
})
export class ProductItemPage implements ProductItemListProps, OnChanges {
  @Input() pageData?: PageData<CartLine>;
  @Input() checkedProductQtyMap?: CheckoutCounts | null;
  @Input() isSelected = false;
  @Input() lineIds?: number[];

  /** Kept until new items are loaded. */
  datas: CartLine[] = [];
  private readonly modalCtrl = inject(ModalController);

  get count(): string {
    const total = this.pageData?.total ?? 0;
    return total > 99 ? '99+' : String(total);
  }

  ngOnChanges(): void {
    if (this.pageData?.datas?.length) this.datas = this.pageData.datas.map(fillMissingProduct);
  }

  /** Opens a modal with all items of the order. */
  async more(): Promise<void> {
    const { pageData, checkedProductQtyMap, isSelected, lineIds } = this;
    const componentProps = { pageData, checkedProductQtyMap, isSelected, lineIds };
    await openModal(this.modalCtrl, { component: ProductItemListPage, componentProps });
  }
}

/** Routes of the page. */
export const ProductItemPageModule: Routes = [{ path: '', component: ProductItemPage }];
