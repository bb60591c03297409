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

/** If neither `isAddOrRemoveOther` nor `isBatchMove` is set, the products are moved from the cart to a list. */
export interface AddToWishlistProps {
  productIds: number[];
  /**
   * Whether to add one product of a list to the chosen lists. The caller then removes it from its current list, unless that
   * was chosen, too.
   */
  isAddOrRemoveOther?: boolean;
  /** Whether to move products of a list to the chosen lists. Ignored if `isAddOrRemoveOther` is set. */
  isBatchMove?: boolean;
  /** Whether the customer can also create a list. The title is then "Add To Wish List", otherwise "Move To". */
  isNotEditWishList?: boolean;
  /** Id of the current list of the products. Despite the name, multiple choice includes this list. */
  excludeDirId?: number;
}

export interface AddToWishlistResult {
  res: true;
  /** Ids of the chosen lists. If the current list isn't among them, the caller must remove the products from it. */
  selectIds: number[];
}

/** Lets the customer add or move products to wish lists. Returns undefined if nothing was added. */
export function openWishListChooser(
  modals: ModalController,
  props: AddToWishlistProps,
): Promise<AddToWishlistResult | undefined> {
  return openModal(modals, { component: AddToWishlistPage, componentProps: { ...props } });
}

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

  /** Set by the framework, unless the page was opened by its URL. */
  modal?: HTMLIonModalElement;

  /** All lists of the customer, including the current one. */
  oldDirs?: WishListDir[];
  /** Whether the lists couldn't be loaded, and there are no old ones to show. */
  hasFailed = false;
  /** Despite its name, false during multiple choice. True means that the header offers to switch to it. */
  isMultiple = true;
  /** Selected lists in multiple choice. */
  selectIds: number[] = [];

  private readonly lists = inject(WishLists);
  private readonly wishListRest = inject(WishListRest);
  private readonly loading = inject(LoadingController);
  private readonly backService = inject(BackService);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  private readonly submitGuard = new SubmitGuard();

  readonly create = (name: string): Observable<unknown> =>
    this.isMultiple ? this.createWithProducts(name) : this.createEmpty(name);

  /** The current list is only included in multiple choice, where it can stay selected. */
  get dirs(): WishListDir[] {
    const current = this.oldDirs?.filter(({ id }) => id === this.excludeDirId) ?? [];
    const others = this.oldDirs?.filter(({ id }) => id !== this.excludeDirId) ?? [];
    return this.isMultiple ? others : [...current, ...others];
  }

  constructor() {
    onSessionChange(() => {
      this.oldDirs = undefined;
      this.loadAndPreselect();
    });
  }

  ngOnInit(): void {
    if (!this.modal) this.readQuery();
    this.loadAndPreselect();
  }

  loadAndPreselect(): void {
    this.hasFailed = false;
    this.loadDirs().subscribe(() => this.switchMode(this.isMultiple));
  }

  /**
   * Switches to single or multiple choice. Selects the current list or, if there is none, those that the server has
   * preselected.
   */
  switchMode(isSingleChoice: boolean): void {
    this.isMultiple = isSingleChoice;
    // the server may leave out the current list. Selected but not shown, it would keep the products
    const isPreselected = ({ id, check }: WishListDir) => (this.excludeDirId ? id === this.excludeDirId : check);
    this.selectIds = this.dirs.filter(isPreselected).map(({ id }) => id);
  }

  /** In multiple choice, selects or deselects the list. Otherwise puts the products on it and closes the page. */
  onListTap({ id }: WishListDir): void {
    if (this.isMultiple) this.addToLists([id]);
    else if (this.selectIds.includes(id)) this.selectIds = this.selectIds.filter((other) => other !== id);
    else this.selectIds = [...this.selectIds, id];
  }

  /** Adds the products to the lists, or moves them there from the cart, and closes the page after a success. */
  addToLists(selectIds: number[]): void {
    if (!selectIds.length) return;
    const request = this.isFromCart
      ? this.lists.moveFromCart(this.productIds, selectIds)
      : this.lists.add(this.productIds, selectIds, this.isMove);
    this.submitGuard
      .exhaust(withLoadingIndicator(this.loading, request))
      .subscribe(() => this.closeWithResult(selectIds));
  }

  /** Closes the modal or, without one, returns to the previous page. */
  close(result?: AddToWishlistResult): void {
    if (this.modal) void this.modal.dismiss(result);
    else void this.backService.doBack();
  }

  private get isFromCart(): boolean {
    return !this.isAddOrRemoveOther && !this.isBatchMove;
  }

  private get isMove(): boolean {
    return !this.isAddOrRemoveOther && this.isBatchMove;
  }

  /** Creates a list with the products, and removes them from the cart if they come from it. Then closes the page. */
  private createWithProducts(name: string): Observable<unknown> {
    if (this.isFromCart) {
      return this.lists.moveFromCart(this.productIds, undefined, name).pipe(tap(() => this.closeWithResult([])));
    }
    return this.lists
      .create(this.productIds, name, this.isMove)
      .pipe(tap(({ dirId }) => this.closeWithResult(dirId == null ? [] : [dirId])));
  }

  /**
   * For multiple choice: creates a list without products, reloads the lists, and selects and emits the new one. If the server
   * refuses, shows a message and emits nothing.
   */
  private createEmpty(name: string): Observable<unknown> {
    // without a description, visible to others
    const request = this.wishListRest.createWishListDir(ClientInfo.instance.customerId, name, undefined, true);
    const outcome = this.wishListRest
      .wishListDirs([], /* excludeDirId */ 0)
      .pipe(map((dirs) => (dirs.some((dir) => dir.name === name) ? { state: ResponseState.Success } : undefined)));
    return this.lists.emitIfSuccessful(request, outcome).pipe(
      switchMap(() => this.loadDirs()),
      map((dirs) => dirs.find((dir) => dir.name === name)),
      filter((created) => !!created),
      tap(({ id }) => (this.selectIds = [...this.selectIds, id])),
    );
  }

  /** Loads the customer's lists. After an error, emits nothing: the old lists stay, or the page shows the error. */
  private loadDirs(): Observable<WishListDir[]> {
    return this.wishListRest.wishListDirs(this.productIds, this.excludeDirId).pipe(
      tap((dirs) => (this.oldDirs = dirs)),
      catchError((error: HttpError) => {
        this.hasFailed = error.isHandled = !this.oldDirs;
        return EMPTY;
      }),
    );
  }

  /**
   * Closes the page with the ids of the lists. Unless the products come from the cart, also reports to the server whether
   * multiple choice was used.
   */
  private closeWithResult(selectIds: number[]): void {
    if (!this.isFromCart) {
      const mode = this.isMultiple ? 0 : 1;
      this.wishListRest.wishListAddLog(ClientInfo.instance.customerId, mode).subscribe({ error: () => undefined });
    }
    this.close({ res: true, selectIds });
  }

  /** Reads all inputs, such as `productIds`, from the URL. */
  private readQuery(): void {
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

/** Routes of the page. */
export const AddToWishlistPageModule: Routes = [{ path: '', component: AddToWishlistPage }];
