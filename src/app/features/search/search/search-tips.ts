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

/** Whoever types on doesn't wait for what they have bought. */
const BOUGHT_DEBOUNCE_MS = 100;

/**
 * What the shop knows of a text while it is typed. Only answers to the newest text count, and until they come stands what is
 * left of the older ones: what fits the new text as well.
 */
@Injectable()
export class SearchTips {
  suggest: Suggestion[] = [];
  showCategorySales: HotCategory[] = [];
  bought: ProductCard[] = [];

  private readonly indexRest = inject(IndexRest);
  private readonly productRest = inject(ProductRest);
  private readonly latest = {
    suggest: new LatestRequest(),
    categories: new LatestRequest(),
    bought: new LatestRequest(),
  };
  private reqNum = 0;
  /** The customer knows that the tips are in trouble. */
  private hasHeard = false;

  /** The text has no blanks around it. */
  update(text: string): void {
    this.keepFitting(text);
    const { suggest, categories, bought } = this.latest;
    this.take(suggest.switchTo(this.indexRest.suggestion(text)), (found) => (this.suggest = found ?? []));
    this.take(
      categories.switchTo(this.indexRest.hotCategories(text)),
      (found) => (this.showCategorySales = found ?? []),
    );
    this.take(bought.switchTo(this.askBought(text)), (found) => (this.bought = renderableProducts(found?.appProducts)));
  }

  /** What failed is as good as nothing found. One word about it is enough, and not one for each letter. */
  private take<T>(answer: Observable<T | null>, show: (found: T | null) => void): void {
    answer.subscribe({
      next: show,
      error: (failure: HttpError) => {
        failure.isHandled = this.hasHeard;
        this.hasHeard = true;
        show(null);
      },
    });
  }

  private askBought(text: string): Observable<BoughtTips | null> {
    const { customerId, currencyId } = ClientInfo.instance;
    if (!customerId) return of(null);
    const reqNum = ++this.reqNum;
    return timer(BOUGHT_DEBOUNCE_MS).pipe(
      switchMap(() => this.productRest.searchYouHaveBoughtTip(text, customerId, currencyId, reqNum)),
    );
  }

  private keepFitting(text: string): void {
    const words = text.toLowerCase().split(/\s+/);
    const fits = (name: string) => words.every((word) => name.toLowerCase().includes(word));
    this.suggest = this.suggest.filter(({ keyword }) => fits(keyword));
    this.showCategorySales = this.showCategorySales.filter(({ name }) => fits(name));
    this.bought = this.bought.filter(({ base }) => fits(base.name));
  }
}
