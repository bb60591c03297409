import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  inject,
  Input,
  OnChanges,
  Output,
} from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ProductCard } from '../../../core/records/product-card';
import { SupplierInfo } from '../../../core/records/supplier';
import { AreaType } from '../../../core/search/area-type';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PairCarouselComponent } from '../../../shared/pair-carousel/pair-carousel.component';
import { StarsComponent } from '../../../shared/price/stars.component';
import { renderableProducts } from '../../../shared/product-cards';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ProductCardComponent } from '../../catalogue/shared/product-card.component';

const MAX_PRODUCTS_WITHOUT_LOOP = 4;
const BEST_SELLING_SORT = 11;

/**
 * Supplier in a list, with some products. Content with the attribute `lead` appears before the picture, with `trail` after
 * the texts.
 */
@Component({
  selector: 'app-supplier',
  imports: [AppSharedModule, LazyImageDirective, ProductCardComponent, PairCarouselComponent, StarsComponent],
  templateUrl: './supplier.component.html',
  styleUrl: './supplier.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierComponent implements OnChanges {
  @Input({ required: true }) supplier!: SupplierInfo;
  /** False in the list of favourites. */
  @Input({ transform: booleanAttribute }) isRanked = false;

  @Output() readonly addTapped = new EventEmitter<ProductCard>();

  products: ProductCard[] = [];

  readonly actions = inject(ProductActions);
  private readonly navCtrl = inject(NavController);

  get rank(): number | undefined {
    return this.isRanked ? (this.supplier.num ?? 0) + 1 : undefined;
  }

  /** Number of full stars. In the ranking, 0 becomes undefined, which hides the stars. */
  get stars(): number | undefined {
    const stars = Math.floor(this.supplier.averageStar || 0);
    return stars || !this.isRanked ? stars : undefined;
  }

  /** Whether the carousel starts again after the last product. */
  get isLoop(): boolean {
    return this.products.length > MAX_PRODUCTS_WITHOUT_LOOP;
  }

  ngOnChanges(): void {
    this.products = renderableProducts(this.supplier.products);
  }

  /** Opens the list of the supplier's products. */
  toListPage(): void {
    const { supplierName, supplierId } = this.supplier;
    const searchCond = {
      ...{ areaType: AreaType.BrandsQuorbel, categoryId: 0, page: 1, sort: BEST_SELLING_SORT },
      // default values
      ...{ needFilter: false, showMode: 0, onlyFilter: false, type: 0, productType: 0 },
      title: supplierName.zvtranslate(),
      supplierName,
      // the server finds a favourite supplier by its name
      supplierId: this.isRanked ? [supplierId] : undefined,
    };
    openPage(this.navCtrl, `/product-list/${Date.now()}`, { searchCond: JSON.stringify(searchCond) });
  }
}
