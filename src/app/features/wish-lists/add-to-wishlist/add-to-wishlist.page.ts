import { Component, inject, Input, OnInit } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingController } from '@ionic/angular/loading-controller';
import { catchError, EMPTY, filter, map, Observable, switchMap, tap } from 'rxjs';
import { HttpError } from '../../../core/http/http-error';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { WishListDir } from '../../../core/records/wish-list';
import { ResponseState } from '../../../core/response-state';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { BackService } from '../../../shared/navigation/back.service';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { onSessionChange } from '../../../shared/on-session-change';
import { SubmitGuard } from '../../../shared/request-guards';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { NewWishListComponent } from '../shared/new-wish-list.component';
import { WishLists } from '../shared/wish-lists.service';

/** Without one of the two marks the products leave the cart for a list. */
export interface AddToWishlistProps {
  productIds: number[];
  /** The products go on the chosen lists. */
  isAddOrRemoveOther?: boolean;
  /** As before, for the ticked products of a list. */
  isBatchMove?: boolean;
  /** False only offers the lists that are there. */
  isNotEditWishList?: boolean;
  /** The list that the products are on now. */
  excludeDirId?: number;
}

export interface AddToWishlistResult {
  res: true;
  /** The lists that have the products now. A current list that is not among them was left: the caller takes them out. */
  selectIds: number[];
}

/** Lets the customer put products on wish lists. Answers only when the shop has done so. */
export function openWishListChooser(
  modals: ModalController,
  props: AddToWishlistProps,
): Promise<AddToWishlistResult | undefined> {
  return openModal(modals, { component: AddToWishlistPage, componentProps: { ...props } });
}

/** The customer's wish lists as cards: a tap chooses one at once, or several are ticked first. */
@Component({
  selector: 'app-add-to-wishlist',
  imports: [
    AppSharedModule,
    IonContent,
    LazyImageDirective,
    ModalHeadComponent,
    NewWishListComponent,
    NotificationComponent,
  ],
  templateUrl: './add-to-wishlist.page.html',
  styleUrl: './add-to-wishlist.page.css',
})
export class AddToWishlistPage implements AddToWishlistProps, OnInit {
  @Input() productIds: number[] = [];
  @Input() isAddOrRemoveOther = false;
  @Input() isBatchMove = false;
  @Input() isNotEditWishList = true;
  @Input() excludeDirId = 0;

  /** Set by the framework, unless the page was opened by its address. */
  modal?: HTMLIonModalElement;

  /** All lists of the customer, the current one too. */
  oldDirs?: WishListDir[];
  hasFailed = false;
  /** As the switch in the head understands it: multiple choice is on offer, so for now a tap chooses. */
  isMultiple = true;
  /** The ticked lists. */
  selectIds: number[] = [];

  private readonly lists = inject(WishLists);
  private readonly wishListRest = inject(WishListRest);
  private readonly loading = inject(LoadingController);
  private readonly back = inject(BackService);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  private readonly guard = new SubmitGuard();

  readonly create = (name: string): Observable<unknown> =>
    this.isMultiple ? this.createWithProducts(name) : this.createEmpty(name);

  /** The lists on offer. The current one can be kept by its tick, and is no choice without ticks. */
  get dirs(): WishListDir[] {
    const current = this.oldDirs?.filter(({ id }) => id === this.excludeDirId) ?? [];
    const others = this.oldDirs?.filter(({ id }) => id !== this.excludeDirId) ?? [];
    return this.isMultiple ? others : [...current, ...others];
  }

  constructor() {
    onSessionChange(() => {
      this.oldDirs = undefined;
      this.load();
    });
  }

  ngOnInit(): void {
    if (!this.modal) this.readAddress();
    this.load();
  }

  load(): void {
    this.hasFailed = false;
    this.loadDirs().subscribe(() => this.switchMode(this.isMultiple));
  }

  switchMode(isMultiple: boolean): void {
    this.isMultiple = isMultiple;
    const marked = this.dirs.filter(({ check }) => check).map(({ id }) => id);
    this.selectIds = this.excludeDirId ? [this.excludeDirId] : marked;
  }

  choose({ id, name }: WishListDir): void {
    if (this.isMultiple) this.addToLists([id], name);
    else if (this.selectIds.includes(id)) this.selectIds = this.selectIds.filter((other) => other !== id);
    else this.selectIds = [...this.selectIds, id];
  }

  /** Puts the products on these lists. */
  addToLists(selectIds: number[], name?: string): void {
    if (!selectIds.length) return;
    const request = this.isFromCart
      ? this.lists.moveFromCart(this.productIds, selectIds, name)
      : this.lists.add(this.productIds, selectIds, name, this.isMove);
    this.guard.exhaust(withLoadingIndicator(this.loading, request)).subscribe(() => this.finish(selectIds));
  }

  close(result?: AddToWishlistResult): void {
    if (this.modal) void this.modal.dismiss(result);
    else void this.back.doBack();
  }

  private get isFromCart(): boolean {
    return !this.isAddOrRemoveOther && !this.isBatchMove;
  }

  private get isMove(): boolean {
    return !this.isAddOrRemoveOther && this.isBatchMove;
  }

  private createWithProducts(name: string): Observable<unknown> {
    if (this.isFromCart) {
      return this.lists.moveFromCart(this.productIds, undefined, name).pipe(tap(() => this.finish([])));
    }
    return this.lists
      .create(this.productIds, name, this.isMove)
      .pipe(tap(({ dirId }) => this.finish(dirId == null ? [] : [dirId])));
  }

  /** While the customer ticks lists, a new one is one more to tick. */
  private createEmpty(name: string): Observable<unknown> {
    const request = this.wishListRest.createWishListDir(ClientInfo.instance.customerId, name, undefined, true);
    const isThere = this.wishListRest
      .wishListDirs([], 0)
      .pipe(map((dirs) => (dirs.some((dir) => dir.name === name) ? { state: ResponseState.Success } : undefined)));
    return this.lists.resolveSuccess(request, isThere).pipe(
      switchMap(() => this.loadDirs()),
      map((dirs) => dirs.find((dir) => dir.name === name)),
      filter((created) => !!created),
      tap(({ id }) => (this.selectIds = [...this.selectIds, id])),
    );
  }

  private loadDirs(): Observable<WishListDir[]> {
    return this.wishListRest.wishListDirs(this.productIds, this.excludeDirId).pipe(
      tap((dirs) => (this.oldDirs = dirs)),
      catchError((failure: HttpError) => {
        this.hasFailed = failure.isHandled = !this.oldDirs;
        return EMPTY;
      }),
    );
  }

  private finish(selectIds: number[]): void {
    if (!this.isFromCart) {
      const kind = this.isMultiple ? 0 : 1;
      this.wishListRest.wishListAddLog(ClientInfo.instance.customerId, kind).subscribe({ error: () => undefined });
    }
    this.close({ res: true, selectIds });
  }

  /** What stood in an address is text. */
  private readAddress(): void {
    const { productIds, isAddOrRemoveOther, isBatchMove, isNotEditWishList, excludeDirId } = this.query;
    this.productIds = String(productIds ?? '')
      .split(',')
      .filter((id) => id)
      .map(Number);
    this.isAddOrRemoveOther = String(isAddOrRemoveOther) === 'true';
    this.isBatchMove = String(isBatchMove) === 'true';
    this.isNotEditWishList = String(isNotEditWishList) !== 'false';
    this.excludeDirId = Number(excludeDirId ?? 0);
  }
}

export const AddToWishlistPageModule: Routes = [{ path: '', component: AddToWishlistPage }];
