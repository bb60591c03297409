import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map, Observable } from 'rxjs';
import { HandOver } from '../../../core/hand-over';
import { ProductCard } from '../../../core/records/product-card';
import { PageData } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { BasePage } from '../../../shared/base/base-page';
import { ListPager, readPage } from '../../../shared/list-pager';

/** All that customers say about one product, in one way of saying it. */
@Directive()
export abstract class VoiceList<T> extends BasePage {
  protected readonly productRest = inject(ProductRest);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;

  readonly productId = Number(this.query['productId']);
  /** Missing when the page was opened by its address alone. */
  readonly product = inject(HandOver).take<ProductCard>(this.query['product']);
  readonly pager = new ListPager<T>((page) => this.ask(page).pipe(map(readPage.data)));

  constructor() {
    super();
    this.followAsker(() => this.pager.restart('somebody else'));
    this.pager.next();
  }

  protected abstract ask(page: number): Observable<PageData<T>>;
}
