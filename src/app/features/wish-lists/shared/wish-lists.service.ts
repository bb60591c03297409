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
  dirId?: number;
  dirName: string;
}

export interface WishListChange {
  /** If undefined, any list may have changed. */
  dirIds?: number[];
  /** Set if products were only removed. Otherwise, the lists must be reloaded. */
  removedProductIds?: number[];
}

/** Checks a request whose response was lost. Emits a substitute response if it was successful, otherwise undefined. */
type OutcomeCheck = Observable<ApiResult | undefined>;

const SUCCESS: ApiResult = { state: ResponseState.Success };

/** Treats every response except a refusal as a success, because some endpoints don't return a clear result. */
const acceptUnlessRefused = map((response: unknown) => (wasNotRefused(response) ? SUCCESS : (response as ApiResult)));

/** Adds products to wish lists. Methods that change lists emit only after a success. Otherwise they show a message. */
@Injectable({ providedIn: 'root' })
export class WishLists {
  readonly changes$ = new Subject<WishListChange>();

  private readonly rest = inject(WishListRest);
  private readonly productRest = inject(ProductRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly pointTasks = inject(PointTasks);
  private readonly toasts = inject(ToastHelper);

  /**
   * Adds the products to existing lists. After a success, emits `changes$`, and claims and shows any points for it.
   * @param isMove whether the products come from another list. The caller must remove them there
   */
  add(productIds: number[], dirIds: number[], isMove = false): Observable<ApiResult> {
    const request = this.requestAdding(productIds, dirIds, undefined, isMove).pipe(rejectEmpty(), acceptUnlessRefused);
    return this.emitIfSuccessful(request, this.checkAdded(productIds, dirIds)).pipe(
      tap(() => {
        this.changes$.next({ dirIds });
        this.pointTasks.reportDone(PointTaskType.AddToWishList);
      }),
    );
  }

  /**
   * Creates a list with the products, then claims and shows any points for it. Emits the name of the list, and its id if
   * known.
   * @param isMove whether the products come from another list. The caller must remove them there
   */
  create(productIds: number[], dirName: string, isMove = false): Observable<NewWishList> {
    const request = this.requestAdding(productIds, undefined, dirName, isMove);
    return this.emitIfSuccessful(request, this.checkCreated(productIds, dirName)).pipe(
      tap(() => this.pointTasks.reportDone(PointTaskType.AddToWishList)),
      map(({ message }) => ({ dirName, ...parseNewList(message) })),
    );
  }

  /** Pass either `dirIds` or the name of a new list: the server may take any name for that of a new list. */
  private requestAdding(
    productIds: number[],
    dirIds: number[] | undefined,
    dirName: string | undefined,
    isMove: boolean,
  ) {
    if (isMove) return this.cartRest.batchMoveToWishList(productIds, dirIds, dirName);
    return this.rest.addToWishList(ClientInfo.instance.getCartCustomerId(), productIds, dirIds, dirName);
  }

  /**
   * Moves products from the cart to existing lists, or without `dirIds` to a new one called `dirName`. After a success, emits
   * `changes$`.
   */
  moveFromCart(productIds: number[], dirIds?: number[], dirName?: string): Observable<ApiResult> {
    const request = this.cartRest.moveToWishList(productIds, dirIds, dirName).pipe(acceptUnlessRefused);
    const outcomeCheck = dirIds ? this.checkAdded(productIds, dirIds) : this.checkCreated(productIds, dirName!);
    return this.emitIfSuccessful(request, outcomeCheck).pipe(tap(() => this.changes$.next({ dirIds })));
  }

  /**
   * Sends the request, and emits its response if it was successful. Otherwise shows a message and emits nothing.
   * @param outcomeCheck used if the response is lost
   */
  emitIfSuccessful(request: Observable<ApiResult>, outcomeCheck: OutcomeCheck): Observable<ApiResult> {
    return request.pipe(
      rejectEmpty(),
      catchError((error: HttpError) => {
        if (error.outcome !== 'unknown') return EMPTY;
        error.isHandled = true;
        return this.resolveLostResponse(outcomeCheck);
      }),
      filter((response) => {
        if (response.state === ResponseState.Success) return true;
        const nameExists = response.state === ResponseState.NameExists;
        this.showToast(nameExists ? 'Sorry! A list with this name already exists.' : 'System error!');
        return false;
      }),
    );
  }

  showToast(message: string): void {
    void this.toasts.show(message);
  }

  /** Emits the response that the check finds, if any. Otherwise only shows that the outcome is unknown. */
  private resolveLostResponse(outcomeCheck: OutcomeCheck): Observable<ApiResult> {
    return checkOutcome(outcomeCheck).pipe(
      tap((response) => response ?? this.showToast(UNKNOWN_OUTCOME)),
      filter((response) => !!response),
    );
  }

  /** Emits a success if each product is on all of the lists, otherwise undefined. */
  private checkAdded(productIds: number[], dirIds: number[]): OutcomeCheck {
    const hasAll = (lists: WishIdName[]) => dirIds.every((id) => lists.some(([other]) => other === id));
    return this.fetchListsOf(productIds).pipe(
      map((listsByProduct) => (listsByProduct.every(hasAll) ? SUCCESS : undefined)),
    );
  }

  /** Emits a success with the new list if each product is on a list with this name, otherwise undefined. */
  private checkCreated(productIds: number[], dirName: string): OutcomeCheck {
    return this.fetchListsOf(productIds).pipe(
      map((listsByProduct) => {
        const newLists = listsByProduct.map((lists) => lists.find(([, name]) => name === dirName.trim()));
        const [dirId] = newLists[0] ?? [];
        return newLists.every(Boolean) ? { ...SUCCESS, message: JSON.stringify({ dirId, dirName }) } : undefined;
      }),
    );
  }

  /** Emits for each product the wish lists that contain it. */
  fetchListsOf(productIds: number[]): Observable<WishIdName[][]> {
    return from(productIds).pipe(
      // at most four requests at a time
      mergeMap((id, i) => this.productRest.getWishLists(id).pipe(map(({ data }) => ({ i, lists: data ?? [] }))), 4),
      toArray(),
      map((results) => results.sort((a, b) => a.i - b.i).map(({ lists }) => lists)),
    );
  }
}

/** Reads the new list from a response's message, which is an object or JSON. Returns an empty object for invalid JSON. */
function parseNewList(message: unknown): Partial<NewWishList> {
  if (typeof message !== 'string') return message ?? {};
  try {
    return JSON.parse(message);
  } catch {
    return {};
  }
}
