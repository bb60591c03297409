import { inject, Injectable } from '@angular/core';
import { catchError, EMPTY, filter, map, Observable, tap } from 'rxjs';
import { ClientInfo } from '../../../../core/session/client-info';
import { ToastHelper } from '../../../../core/toast-helper';
import { ApiResult, ResponseState } from '../../../../core/response-state';
import { WishListRest } from '../../../../core/rest/wish-list-rest';
import { PointTasks, PointTaskType } from '../../../../shared/point-tasks.service';

export interface NewWishList {
  /** Absent when the shop didn't say. */
  dirId?: number;
  dirName: string;
}

/** Puts products on wish lists. Only a success arrives; of a refusal the customer has been told. */
@Injectable({ providedIn: 'root' })
export class WishLists {
  private readonly rest = inject(WishListRest);
  private readonly pointTasks = inject(PointTasks);
  private readonly toasts = inject(ToastHelper);

  add(productIds: number[], dirIds: number[], dirName?: string): Observable<ApiResult> {
    const owner = ClientInfo.instance.getCartCustomerId();
    return this.successOf(this.rest.addToWishList(owner, productIds, dirIds, dirName)).pipe(
      tap(() => this.pointTasks.done(PointTaskType.AddToWishList)),
    );
  }

  /** Makes a list with these products. */
  create(productIds: number[], dirName: string): Observable<NewWishList> {
    const owner = ClientInfo.instance.getCartCustomerId();
    return this.successOf(this.rest.addToWishList(owner, productIds, undefined, dirName)).pipe(
      tap(() => this.pointTasks.done(PointTaskType.AddToWishList)),
      map(({ message }) => ({ dirName, ...newListIn(message) })),
    );
  }

  successOf(request: Observable<ApiResult>): Observable<ApiResult> {
    return request.pipe(
      catchError(() => EMPTY),
      filter((answer) => this.isSuccess(answer)),
    );
  }

  say(message: string): void {
    void this.toasts.show(message);
  }

  private isSuccess(answer: ApiResult | null): boolean {
    if (answer?.state === ResponseState.Success) return true;
    const nameExists = answer?.state === ResponseState.NameExists;
    this.say(nameExists ? 'Sorry! A list with this name already exists.' : 'System error!');
    return false;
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
