import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ProductCard } from '../../../core/records/product-card';
import { AreaType } from '../../../core/search/area-type';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { renderableProducts } from '../../../shared/product-cards';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ProductCardComponent } from '../../catalogue/shared/product-card.component';
import { ProductPageState } from './product-page-state';

const BEST_SELLERS_SORT = 5;

@Component({
  selector: 'app-brand',
  imports: [AppSharedModule, LazyImageDirective, ProductCardComponent],
  template: `
    @if (state.detail?.supplierInfo; as brand) {
      <section class="zv-part">
        <button type="button" class="zv-pic banner" (click)="toListPage(brand.title)">
          <img [data-original]="brand.image" alt="" />
          <b>{{ brand.title }}</b>
        </button>
        <div class="strip">
          @for (product of products; track product.base.id) {
            <app-product-card
              [product]="product"
              kind="home"
              (openTapped)="actions.open(product)"
              (addTapped)="addToCart(product)"
            />
          }
        </div>
      </section>
    }
  `,
  styles: `
    .banner {
      width: 100%;
      aspect-ratio: 3;
      border-radius: var(--zv-round);
    }
    b {
      position: absolute;
      left: var(--zv-2);
      bottom: var(--zv-2);
      padding: var(--zv-1) var(--zv-3);
      border-radius: var(--zv-round-full);
      font: var(--zv-small);
      font-weight: 600;
      background: var(--zv-veil);
    }
    .strip {
      display: grid;
      grid-auto-flow: column;
      grid-auto-columns: 40%;
      gap: var(--zv-2);
      margin: var(--zv-3) calc(-1 * var(--zv-4)) 0;
      padding: 0 var(--zv-4);
      overflow-x: auto;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scroll-padding: var(--zv-4);
      scrollbar-width: none;
    }
    .strip > * {
      scroll-snap-align: start;
      --name-lines: 1;
      --name-break: break-all;
      box-shadow: 0 0 0 1px var(--zv-line);
    }
  `,
})
export class BrandComponent {
  readonly state = inject(ProductPageState);
  readonly actions = inject(ProductActions);
  private readonly navCtrl = inject(NavController);

  get products(): ProductCard[] {
    return renderableProducts(this.state.detail?.supplierProducts);
  }

  addToCart(product: ProductCard): void {
    this.actions.addToCart(product);
  }

  /** Opens the product list of a brand, best sellers first. */
  toListPage(brandName: string): void {
    const searchCond = JSON.stringify({
      ...{ areaType: AreaType.BrandsQuorbel, categoryId: 0, page: 1, sort: BEST_SELLERS_SORT },
      // default values
      ...{ needFilter: false, showMode: 0, onlyFilter: false, type: 0, productType: 0 },
      title: brandName,
      supplierName: brandName,
    });
    openPage(this.navCtrl, `/product-list/${Date.now()}`, { searchCond });
  }
}
