import { inject, Injectable } from '@angular/core';
import { Observable, of, switchMap, timer } from 'rxjs';
import { HttpError } from '../../../core/http/http-error';
import { ProductCard } from '../../../core/records/product-card';
import { BoughtTips, HotCategory, Suggestion } from '../../../core/records/search';
import { IndexRest } from '../../../core/rest/index-rest';
import { ProductRest } from '../../../core/rest/product-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { renderableProducts } from '../../../shared/product-cards';
import { LatestRequest } from '../../../shared/request-guards';

const BOUGHT_DEBOUNCE_MS = 100;

/** Tips for the text in the search field. */
@Injectable()
export class SearchTips {
  /** Suggested keywords. */
  suggest: Suggestion[] = [];
  /** Categories that match the text. */
  showCategorySales: HotCategory[] = [];
  /** Matching products that the customer has bought before. */
  bought: ProductCard[] = [];

  private readonly indexRest = inject(IndexRest);
  private readonly productRest = inject(ProductRest);
  private readonly latestRequests = {
    suggest: new LatestRequest(),
    categories: new LatestRequest(),
    bought: new LatestRequest(),
  };
  /** Number of the last request for bought products. The server expects it. */
  private reqNum = 0;
  /** Only the first error is reported, because each letter sends new requests. */
  private hasReportedError = false;

  /** Loads tips for the text, which must be trimmed. The old ones stay until the response. */
  update(text: string): void {
    const { suggest, categories, bought } = this.latestRequests;
    this.showResult(suggest.switchTo(this.indexRest.suggestion(text)), (result) => (this.suggest = result ?? []));
    this.showResult(
      categories.switchTo(this.indexRest.hotCategories(text)),
      (result) => (this.showCategorySales = result ?? []),
    );
    this.showResult(
      bought.switchTo(this.requestBought(text)),
      (result) => (this.bought = renderableProducts(result?.appProducts)),
    );
  }

  /** Passes the result of a request to `show`, or null after an error. Only the first error on this page is shown. */
  private showResult<T>(request: Observable<T | null>, show: (result: T | null) => void): void {
    request.subscribe({
      next: show,
      error: (error: HttpError) => {
        error.isHandled = this.hasReportedError;
        this.hasReportedError = true;
        show(null);
      },
    });
  }

  /** Loads bought products that match the text, after a pause in typing. Emits null if the customer is not signed in. */
  private requestBought(text: string): Observable<BoughtTips | null> {
    const { customerId, currencyId } = ClientInfo.instance;
    if (!customerId) return of(null);
    const reqNum = ++this.reqNum;
    return timer(BOUGHT_DEBOUNCE_MS).pipe(
      switchMap(() => this.productRest.searchYouHaveBoughtTip(text, customerId, currencyId, reqNum)),
    );
  }
}
