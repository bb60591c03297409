import { Component, EventEmitter, inject, OnInit, Output, TemplateRef, ViewChild } from '@angular/core';
import { map } from 'rxjs';
import { emptyResponseError } from '../../../core/http/http-error';
import { ModalController } from '../../../core/overlay-controllers';
import { ProductCard } from '../../../core/records/product-card';
import { SupplierRankingBanner } from '../../../core/records/supplier';
import { ProductRest } from '../../../core/rest/product-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, readPage } from '../../../shared/list-pager';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { onSessionChange } from '../../../shared/on-session-change';
import { FavouriteSuppliers } from '../../catalogue/shared/favourite-suppliers.service';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { SupplierComponent } from './supplier.component';
import { SupplierSkeletonComponent } from './supplier-skeleton.component';

/** The server's codes of the sort orders. */
enum Ranking {
  Default = 1,
  LatestArrivals,
}

/** Ranking of the suppliers. Place it in the scrolled content of a page. */
@Component({
  selector: 'app-brand-list-content',
  imports: [
    AppSharedModule,
    LazyImageDirective,
    ListFootComponent,
    NotificationComponent,
    SupplierSkeletonComponent,
    SupplierComponent,
  ],
  templateUrl: './brand-list-content.component.html',
  styleUrl: './brand-list-content.component.css',
})
export class BrandListContentComponent implements OnInit {
  /** Emits once, with a function that reloads the list. The returned promise also resolves after an error. */
  @Output() readonly registerRefresh = new EventEmitter<() => Promise<void>>();
  /** Without a listener, the component adds the product to the cart itself. */
  @Output() readonly addTapped = new EventEmitter<ProductCard>();

  readonly rankings = [
    { sort: Ranking.Default, name: 'Default Ranking' },
    { sort: Ranking.LatestArrivals, name: 'Latest Arrivals Ranking' },
  ];
  banner?: SupplierRankingBanner;
  readonly pager = new ListPager(
    (page, { sort }) =>
      this.productRest.getBrandList(page, sort).pipe(
        map((response) => {
          if (!response?.data) throw emptyResponseError();
          const { supplierInfo: banner = this.banner, data } = response.data;
          this.banner = banner;
          return readPage.fromPageData(data);
        }),
      ),
    ({ supplierId }) => supplierId,
    { sort: Ranking.Default },
  );

  readonly favourites = inject(FavouriteSuppliers);
  private readonly actions = inject(ProductActions);
  private readonly productRest = inject(ProductRest);
  private readonly modalCtrl = inject(ModalController);

  @ViewChild('rules') private readonly rules!: TemplateRef<unknown>;

  constructor() {
    onSessionChange(() => this.pager.updateQuery({ sort: Ranking.Default }));
  }

  /** Gives the page a function for its pull-to-refresh, and loads the first suppliers. */
  ngOnInit(): void {
    // the pager calls `complete` when the reload has ended
    this.registerRefresh.emit(
      () => new Promise((complete) => this.pager.reload('pull-to-refresh', { target: { complete } })),
    );
    this.pager.next();
  }

  addToCart(product: ProductCard): void {
    if (this.addTapped.observed) this.addTapped.emit(product);
    else this.actions.addToCart(product, { confirmByToast: true });
  }

  showRules(): void {
    void openGlobalModal(this.modalCtrl, { title: 'Rules'.zvtranslate(), template: this.rules });
  }
}
