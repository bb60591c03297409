import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { map } from 'rxjs';
import { ProductCard } from '../../../core/records/product-card';
import { ProductRest } from '../../../core/rest/product-rest';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { BasePage } from '../../../shared/base/base-page';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { FloatingButtonsComponent } from '../../../shared/floating-buttons/floating-buttons.component';
import { PageButtonsDirective } from '../../../shared/floating-buttons/page-buttons.directive';
import { readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { ProductActions } from '../shared/product-actions.service';
import { ProductPager } from '../shared/products/product-pager';
import { ProductsComponent } from '../shared/products/products.component';

/** Products on later list pages are hardly similar. */
const LAST_PAGE = 5;

/** Products that look like a given product or picture. */
@Component({
  selector: 'app-similar',
  imports: [...PAGE_IMPORTS, FloatingButtonsComponent, LazyImageDirective, PageButtonsDirective, ProductsComponent],
  templateUrl: './similar.page.html',
  styleUrl: './similar.page.css',
})
export class SimilarPage extends BasePage {
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  private readonly productRest = inject(ProductRest);
  private readonly actions = inject(ProductActions);

  readonly originalProduct = parseCard(this.query['originalProduct']);
  /** URL of the picture to search with. */
  readonly img: string | undefined = this.query['img'] || this.originalProduct?.base.image;
  /** Whether the customer has searched with a picture instead of a product. */
  readonly isSearch = Number(this.query['isSearch']) === 1;
  /** Invented name of the picture, which has none. */
  readonly imgSearchName = `scaledImage${String(Math.floor(Math.random() * 1e10)).padStart(10, '0')}.jpeg`;

  readonly pager = new ProductPager((page) =>
    this.productRest.productMasterImageSearch(this.img!, page).pipe(
      map((response) => readPage.fromPageData(response.page)),
      map(({ rows, isLast }) => ({ rows, isLast: isLast || page >= LAST_PAGE })),
    ),
  );

  get title(): string {
    return this.isSearch ? 'Search Results for Image' : 'Similar Items';
  }

  /** Opens the product to which the others are similar. Reports that to analytics and tracking. */
  openOriginal(product: ProductCard): void {
    const { lang, customerId } = this.clientInfo;
    const position = Number(this.query['position'] ?? TrackPosition.SimilarItemsdetail);
    this.analytics.logEvent('select_item', {
      item_id: product.base.code + (lang === 'en' ? '' : lang),
      item_list_name: 'Ranking',
    });
    AppTracker.uploadTrackInfo({ customerId, position, type: TrackType.Click });
    this.actions.open(product, position);
  }
}

/** Returns a product that was passed as an object or as JSON. Returns undefined if it is missing or invalid. */
function parseCard(argument: unknown): ProductCard | undefined {
  try {
    const card = typeof argument === 'string' ? JSON.parse(argument) : argument;
    return card?.base ? card : undefined;
  } catch {
    return undefined;
  }
}

/** Routes of the page. */
export const SimilarPageModule: Routes = [{ path: '', component: SimilarPage }];
