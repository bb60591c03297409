import { inject, Injectable } from '@angular/core';
import { catchError, EMPTY, filter, from, map, mergeMap, Observable, Subject, tap, toArray } from 'rxjs';
import { HttpError, rejectEmpty } from '../../../core/http/http-error';
import { ApiResult, ResponseState } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { checkOutcome, UNKNOWN_OUTCOME, wasNotRefused } from '../../../shared/mutation';
import { PointTasks, PointTaskType } from '../../../shared/point-tasks.service';
import type { WishIdName } from './add-wishlist-pop.component';

export interface NewWishList {
  /** Absent when the shop didn't say. */
  dirId?: number;
  dirName: string;
}

/** What became of a wish list: a page below may still show it as it was. */
export interface WishListChange {
  /** All of the customer's lists when it is not known which. */
  dirIds?: number[];
  /** Products that have left; without them the list has to be asked for. */
  removedProductIds?: number[];
}

/** What the shop would have answered, had it done what was asked; undefined when it hasn't. */
type Inquiry = Observable<ApiResult | undefined>;

const SUCCESS: ApiResult = { state: ResponseState.Success };

/** Of what goes onto lists that are there, any answer counts. */
const anyAnswer = map((answer: unknown) => (wasNotRefused(answer) ? SUCCESS : (answer as ApiResult)));

/** Puts products on wish lists. Only a success arrives; of anything else the customer has been told. */
@Injectable({ providedIn: 'root' })
export class WishLists {
  readonly changes$ = new Subject<WishListChange>();

  private readonly rest = inject(WishListRest);
  private readonly productRest = inject(ProductRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly pointTasks = inject(PointTasks);
  private readonly toasts = inject(ToastHelper);

  /** @param isMove from one list to others: whoever moves them takes them off the first one afterwards */
  add(productIds: number[], dirIds: number[], dirName?: string, isMove = false): Observable<ApiResult> {
    const request = this.put(productIds, dirIds, dirName, isMove).pipe(rejectEmpty(), anyAnswer);
    return this.resolveSuccess(request, this.areOn(productIds, dirIds)).pipe(
      tap(() => {
        this.changes$.next({ dirIds });
        this.pointTasks.reportDone(PointTaskType.AddToWishList);
      }),
    );
  }

  /** Makes a list with these products. */
  create(productIds: number[], dirName: string, isMove = false): Observable<NewWishList> {
    const request = this.put(productIds, undefined, dirName, isMove);
    return this.resolveSuccess(request, this.isNew(productIds, dirName)).pipe(
      tap(() => this.pointTasks.reportDone(PointTaskType.AddToWishList)),
      map(({ message }) => ({ dirName, ...newListIn(message) })),
    );
  }

  private put(productIds: number[], dirIds: number[] | undefined, dirName: string | undefined, isMove: boolean) {
    if (isMove) return this.cartRest.batchMoveToWishList(productIds, dirIds, dirName);
    return this.rest.addToWishList(ClientInfo.instance.getCartCustomerId(), productIds, dirIds, dirName);
  }

  /** From the cart to lists, or to a new one of that name. */
  moveFromCart(productIds: number[], dirIds?: number[], dirName?: string): Observable<ApiResult> {
    const request = this.cartRest.moveToWishList(productIds, dirIds, dirName).pipe(anyAnswer);
    const inquiry = dirIds ? this.areOn(productIds, dirIds) : this.isNew(productIds, dirName!);
    return this.resolveSuccess(request, inquiry).pipe(tap(() => this.changes$.next({ dirIds })));
  }

  /** After a lost answer the shop is asked how things stand before the customer hears anything. */
  resolveSuccess(request: Observable<ApiResult>, inquiry: Inquiry): Observable<ApiResult> {
    return request.pipe(
      rejectEmpty(),
      catchError((failure: HttpError) => {
        if (failure.outcome !== 'unknown') return EMPTY;
        failure.isHandled = true;
        return this.found(inquiry);
      }),
      filter((answer) => {
        if (answer.state === ResponseState.Success) return true;
        const nameExists = answer.state === ResponseState.NameExists;
        this.showToast(nameExists ? 'Sorry! A list with this name already exists.' : 'System error!');
        return false;
      }),
    );
  }

  /** Those of the products that are on any list. */
  filterListed(productIds: number[]): Observable<number[]> {
    return this.fetchListsOf(productIds).pipe(map((found) => productIds.filter((_, i) => found[i].length)));
  }

  showToast(message: string): void {
    void this.toasts.show(message);
  }

  private found(inquiry: Inquiry): Observable<ApiResult> {
    return checkOutcome(inquiry).pipe(
      tap((answer) => answer ?? this.showToast(UNKNOWN_OUTCOME)),
      filter((answer) => !!answer),
    );
  }

  private areOn(productIds: number[], dirIds: number[]): Inquiry {
    const hasAll = (lists: WishIdName[]) => dirIds.every((id) => lists.some(([other]) => other === id));
    return this.fetchListsOf(productIds).pipe(map((found) => (found.every(hasAll) ? SUCCESS : undefined)));
  }

  private isNew(productIds: number[], dirName: string): Inquiry {
    return this.fetchListsOf(productIds).pipe(
      map((found) => {
        const named = found.map((lists) => lists.find(([, name]) => name === dirName.trim()));
        const [dirId] = named[0] ?? [];
        return named.every(Boolean) ? { ...SUCCESS, message: JSON.stringify({ dirId, dirName }) } : undefined;
      }),
    );
  }

  /** The lists that hold each of the products. */
  fetchListsOf(productIds: number[]): Observable<WishIdName[][]> {
    return from(productIds).pipe(
      // a few at a time
      mergeMap((id, i) => this.productRest.getWishLists(id).pipe(map(({ data }) => ({ i, lists: data ?? [] }))), 4),
      toArray(),
      map((found) => found.sort((a, b) => a.i - b.i).map(({ lists }) => lists)),
    );
  }
}

/** The shop describes the new list in the message, as an object or as its JSON text. */
function newListIn(message: unknown): Partial<NewWishList> {
  if (typeof message !== 'string') return message ?? {};
  try {
    return JSON.parse(message);
  } catch {
    return {};
  }
}
