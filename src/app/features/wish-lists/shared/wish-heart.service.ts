import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, EMPTY, firstValueFrom, Observable } from 'rxjs';
import { restartPendingReads } from '../../../core/http/restartable';
import { ModalController } from '../../../core/overlay-controllers';
import { ProductRest } from '../../../core/rest/product-rest';
import { WishListRest } from '../../../core/rest/wish-list-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { openSignIn } from '../../../core/session/sign-in-opener';
import { openPage } from '../../../core/util/open-page';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import type { AddWishlistPopProps, AddWishlistPopResult, WishIdName } from './add-wishlist-pop.component';

interface Heart {
  /** Fills or empties the heart, if `productIds` contains its product. */
  setHasWish(productIds: number[], hasWish: boolean): void;
}

@Injectable({ providedIn: 'root' })
export class WishHeart {
  private readonly wishListRest = inject(WishListRest);
  private readonly productRest = inject(ProductRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly navCtrl = inject(NavController);
  private readonly loading = inject(LoadingController);
  /** The hearts of all pages, including hidden ones. */
  readonly hearts = new Set<Heart>();
  /** True from a tap on a heart until its sheet has closed. */
  private isOpen = false;

  /**
   * Lets the customer add the products to wish lists and fills their hearts, or opens a list that contains the first product.
   * Visitors sign in first. Returns the customer's choice, if any.
   * @param isAddWish whether to add the products. If false, they are only added if no list contains the first product
   */
  async openWishLists(productIds: number[], isAddWish: boolean): Promise<AddWishlistPopResult | undefined> {
    if (this.isOpen) return undefined;
    this.isOpen = true;
    const session = ClientInfo.instance;
    const openLists = () => (isAddWish ? this.addToLists(productIds) : this.openListOf(productIds));
    try {
      if (!session.isLogin() && !(await openSignIn(this.modalCtrl, {}))) return undefined;
      let chosen = await openLists();
      // the session had expired: sign in again, then retry
      if (!chosen && !session.isLogin() && (await openSignIn(this.modalCtrl, {}))) chosen = await openLists();
      if (chosen) this.markAdded(productIds);
      return chosen;
    } finally {
      this.isOpen = false;
    }
  }

  /**
   * Call it after products were added to a list. Fills their hearts, and restarts pending reads, which may return the old
   * state.
   */
  markAdded(productIds: number[]): void {
    this.setHasWish(productIds, true);
    restartPendingReads();
  }

  /** Call it after products were deleted from a list. Empties their hearts: a tap shows whether another list has them. */
  markDeleted(productIds: number[]): void {
    this.setHasWish(productIds, false);
    restartPendingReads();
  }

  /** Fills or empties the products' hearts on all pages, since a sign-in may have replaced the tapped heart. */
  private setHasWish(productIds: number[], hasWish: boolean): void {
    for (const heart of this.hearts) heart.setHasWish(productIds, hasWish);
  }

  /** Lets the customer add the products to wish lists. Returns undefined if nothing was added. */
  private async addToLists(productIds: number[]): Promise<AddWishlistPopResult | undefined> {
    const request = this.wishListRest.wishListDirs(productIds, /* excludeDirId */ 0);
    const dirs = await orUndefined(withLoadingIndicator(this.loading, request));
    return dirs && this.openSheet({ dirs, productIds });
  }

  /**
   * Opens the wish list that contains the first product. If several lists do, the customer chooses one. If no list does, the
   * products' hearts are emptied, and the customer can add them to lists. Returns the choice in both cases.
   */
  private async openListOf(productIds: number[]): Promise<AddWishlistPopResult | undefined> {
    const isSamePage = createSamePageCheck();
    const response = await orUndefined(this.productRest.getWishLists(productIds[0]));
    if (!response || !isSamePage()) return undefined;
    const wishIdNames = response.data ?? [];
    if (!wishIdNames.length) {
      // the product was removed from its last list elsewhere
      this.setHasWish(productIds, false);
      return this.addToLists(productIds);
    }
    if (wishIdNames.length === 1) return void this.openList(wishIdNames[0]);
    const chosen = await this.openSheet({ dirs: [], productIds, wishIdNames });
    if (chosen?.wishName) this.openList(chosen.wishName);
    return chosen;
  }

  private async openSheet(props: AddWishlistPopProps): Promise<AddWishlistPopResult | undefined> {
    const { openAddWishlistPop } = await import('./add-wishlist-pop.component');
    return openAddWishlistPop(this.modalCtrl, props);
  }

  private openList([id, dirName]: WishIdName): void {
    openPage(this.navCtrl, '/wish-list-product', { id, dirName });
  }
}

/** Returns undefined after an error, which was already shown. */
function orUndefined<T>(request: Observable<T>): Promise<T | undefined> {
  return firstValueFrom(request.pipe(catchError(() => EMPTY)), { defaultValue: undefined });
}
