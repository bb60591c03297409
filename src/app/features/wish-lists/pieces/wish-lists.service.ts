import { inject, Injectable } from '@angular/core';
import { catchError, EMPTY, filter, map, Observable, of, switchMap, tap } from 'rxjs';
import { HttpError } from '../../../core/http/http-error';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { ApiResult, ResponseState } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { ShoppingCartRest } from '../../../core/rest/shopping-cart-rest';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { wasNotRefused } from '../../../shared/change';
import { PointTasks, PointTaskType } from '../../../shared/point-tasks.service';

export interface NewWishList {
  /** Absent when the shop didn't say. */
  dirId?: number;
  dirName: string;
}

/** What the shop would have answered, had it done what was asked; empty when it hasn't. */
type Inquiry = Observable<ApiResult>;

const SUCCESS: ApiResult = { state: ResponseState.Success };

/** Puts products on wish lists. Only a success arrives; of anything else the customer has been told. */
@Injectable({ providedIn: 'root' })
export class WishLists {
  private readonly rest = inject(WishListRest);
  private readonly productRest = inject(ProductRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly pointTasks = inject(PointTasks);
  private readonly toasts = inject(ToastHelper);

  add(productIds: number[], dirIds: number[], dirName?: string): Observable<ApiResult> {
    const owner = ClientInfo.instance.getCartCustomerId();
    const request = this.rest.addToWishList(owner, productIds, dirIds, dirName);
    return this.successOf(request, this.areOn(productIds, dirIds)).pipe(
      tap(() => this.pointTasks.done(PointTaskType.AddToWishList)),
    );
  }

  /** Makes a list with these products. */
  create(productIds: number[], dirName: string): Observable<NewWishList> {
    const owner = ClientInfo.instance.getCartCustomerId();
    const request = this.rest.addToWishList(owner, productIds, undefined, dirName);
    return this.successOf(request, this.isNew(productIds, dirName)).pipe(
      tap(() => this.pointTasks.done(PointTaskType.AddToWishList)),
      map(({ message }) => ({ dirName, ...newListIn(message) })),
    );
  }

  /** From the cart to lists, or to a new one of that name. */
  moveFromCart(productIds: number[], dirIds?: number[], dirName?: string): Observable<ApiResult> {
    const moving = this.cartRest.moveToWishList(productIds, dirIds, dirName);
    const request = moving.pipe(map((answer) => (wasNotRefused(answer) ? SUCCESS : (answer as ApiResult))));
    return this.successOf(request, dirIds ? this.areOn(productIds, dirIds) : this.isNew(productIds, dirName!));
  }

  /** After a lost answer the shop is asked how things stand. */
  successOf(request: Observable<ApiResult>, inquiry: Inquiry = EMPTY): Observable<ApiResult> {
    const lost = inquiry.pipe(catchError(() => EMPTY));
    return request.pipe(
      catchError(({ outcome }: HttpError) => (outcome === 'unclear' ? lost : EMPTY)),
      switchMap((answer) => {
        if (answer?.state === ResponseState.Success) return of(answer);
        const nameExists = answer?.state === ResponseState.NameExists;
        this.say(nameExists ? 'Sorry! A list with this name already exists.' : 'System error!');
        return answer ? EMPTY : lost;
      }),
    );
  }

  say(message: string): void {
    void this.toasts.show(message);
  }

  private areOn(productIds: number[], dirIds: number[]): Inquiry {
    return this.listsOf(productIds).pipe(
      filter((lists) => dirIds.every((id) => lists.some(([other]) => other === id))),
      map(() => SUCCESS),
    );
  }

  private isNew(productIds: number[], dirName: string): Inquiry {
    return this.listsOf(productIds).pipe(
      map((lists) => lists.find(([, name]) => name === dirName)),
      filter((list) => !!list),
      map(([dirId]) => ({ ...SUCCESS, message: JSON.stringify({ dirId, dirName }) })),
    );
  }

  /** The lists that hold the products. */
  private listsOf([productId]: number[]): Observable<[number, string][]> {
    return this.productRest.getWishLists(productId).pipe(map((answer) => answer?.data ?? []));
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
