import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, EMPTY, firstValueFrom, Observable } from 'rxjs';
import { suppressErrorToast } from '../../../core/http/http-error';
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
import { WishLists } from './wish-lists.service';

/** A heart on the screen. */
interface Heart {
  /** Its product, while it is full. */
  readonly kept?: number;
  mark(productIds: number[], hasWish: boolean): void;
}

/** What a tap on a heart does. All hearts of the app share it, so that a card costs nothing until it is tapped. */
@Injectable({ providedIn: 'root' })
export class WishHeart {
  private readonly wishListRest = inject(WishListRest);
  private readonly productRest = inject(ProductRest);
  private readonly lists = inject(WishLists);
  private readonly modalCtrl = inject(ModalController);
  private readonly navCtrl = inject(NavController);
  private readonly loading = inject(LoadingController);
  /** Every heart on screen, and on the pages below. */
  readonly hearts = new Set<Heart>();
  /** From a tap until its sheet has closed: further taps are the same one twice. */
  private busy = false;

  /**
   * Puts the products on lists, or leads to the list that holds the first one. A visitor signs in first. Answers the
   * customer's choice, if any.
   */
  async openWishLists(productIds: number[], isAddWish: boolean): Promise<AddWishlistPopResult | undefined> {
    if (this.busy) return undefined;
    this.busy = true;
    const info = ClientInfo.instance;
    const go = () => (isAddWish ? this.add(productIds) : this.show(productIds));
    try {
      if (!info.isLogin() && !(await openSignIn(this.modalCtrl, {}))) return undefined;
      let chosen = await go();
      // the sign-in had expired, and the customer is just renewing it
      if (!chosen && !info.isLogin() && (await openSignIn(this.modalCtrl, {}))) chosen = await go();
      if (chosen) this.markAdded(productIds);
      return chosen;
    } finally {
      this.busy = false;
    }
  }

  /** Of products that have come onto a list. */
  markAdded(productIds: number[]): void {
    this.mark(productIds, true);
    restartPendingReads();
  }

  /** Of products that have left a list, or of all: their hearts stay full while another list holds them. */
  refreshHearts(productIds?: number[]): void {
    restartPendingReads();
    const full = new Set([...this.hearts].flatMap(({ kept }) => kept ?? []));
    const shown = [...full].filter((id) => productIds?.includes(id) ?? true);
    this.lists.filterListed(shown).subscribe({
      next: (kept) =>
        this.mark(
          shown.filter((id) => !kept.includes(id)),
          false,
        ),
      // the next tap on a heart finds out
      error: suppressErrorToast,
    });
  }

  /** Not only the heart that was tapped: after a sign-in on the way the page has been drawn anew. */
  private mark(productIds: number[], hasWish: boolean): void {
    for (const heart of this.hearts) heart.mark(productIds, hasWish);
  }

  private async add(productIds: number[]): Promise<AddWishlistPopResult | undefined> {
    const request = this.wishListRest.wishListDirs(productIds, 0);
    const dirs = await answerOf(withLoadingIndicator(this.loading, request));
    return dirs && this.choose({ dirs, productIds });
  }

  private async show(productIds: number[]): Promise<AddWishlistPopResult | undefined> {
    const isHere = createSamePageCheck();
    const answer = await answerOf(this.productRest.getWishLists(productIds[0]));
    if (!answer || !isHere()) return undefined;
    const wishIdNames = answer.data ?? [];
    if (!wishIdNames.length) {
      // it has left its last list somewhere else
      this.mark(productIds, false);
      return this.add(productIds);
    }
    if (wishIdNames.length === 1) return void this.open(wishIdNames[0]);
    const chosen = await this.choose({ dirs: [], productIds, wishIdNames });
    if (chosen?.wishName) this.open(chosen.wishName);
    return chosen;
  }

  private async choose(props: AddWishlistPopProps): Promise<AddWishlistPopResult | undefined> {
    const { openAddWishlistPop } = await import('./add-wishlist-pop.component');
    return openAddWishlistPop(this.modalCtrl, props);
  }

  private open([id, dirName]: WishIdName): void {
    openPage(this.navCtrl, '/wish-list-product', { id, dirName });
  }
}

/** Nothing when the request failed: the customer has been told. */
function answerOf<T>(request: Observable<T>): Promise<T | undefined> {
  return firstValueFrom(request.pipe(catchError(() => EMPTY)), { defaultValue: undefined });
}
