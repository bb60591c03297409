import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map, Observable } from 'rxjs';
import { PageArguments } from '../../../core/page-arguments';
import { ProductCard } from '../../../core/records/product-card';
import { PageData } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { BasePage } from '../../../shared/base/base-page';
import { ListPager, readPage } from '../../../shared/list-pager';

/** Base class of the pages with all reviews, questions or photos of a product. */
@Directive()
export abstract class FeedbackListPage<T extends object> extends BasePage {
  protected readonly productRest = inject(ProductRest);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;

  readonly productId = Number(this.query['productId']);
  /** Missing if the page was opened by a link. */
  readonly product = inject(PageArguments).find<ProductCard>(this.query['product']);
  readonly pager = new ListPager<T>(
    (page) => this.fetchPage(page).pipe(map(readPage.fromPageData)),
    // only photos have an id
    (row) => ('id' in row ? row.id : JSON.stringify(row)),
  );

  constructor() {
    super();
    this.onSessionChange(() => this.pager.reload('session-changed'));
    this.pager.next();
  }

  protected abstract fetchPage(page: number): Observable<PageData<T>>;
}
