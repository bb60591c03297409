import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { catchError, defer, EMPTY, firstValueFrom, map, Observable, of, switchMap } from 'rxjs';
import { announce } from '../../core/announce';
import { CartLine } from '../../core/records/cart';
import { ProductRest } from '../../core/rest/product-rest';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { AnalyticsAdapter } from '../../core/tracking/analytics-adapter';
import { ifServerConfirms, Mutation } from '../../shared/mutation';
import { analyticsItem } from '../../shared/price/analytics-item';
import { withLoadingIndicator } from '../../shared/with-loading-indicator';
import { WishHeart } from '../wish-lists/shared/wish-heart.service';
import { CartContent } from './cart-content.service';
import { CartQuantities } from './cart-quantities.service';

/** Deletes lines from the cart after a confirmation, or moves their products to a wish list. */
@Injectable()
export class CartRemoval {
  showDeleteSuccess = false;

  private readonly session = ClientInfo.instance;
  private readonly content = inject(CartContent);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly productRest = inject(ProductRest);
  private readonly alerts = inject(AlertController);
  private readonly indicators = inject(LoadingController);
  private readonly quantities = inject(CartQuantities);
  private readonly wishHeart = inject(WishHeart);
  private readonly analytics = new AnalyticsAdapter();
  private readonly toasts = inject(ToastHelper);
  private readonly deleting = new Mutation();
  /** True from a tap on "Delete" until the customer has answered all questions. */
  private isDeleteModalOpen = false;

  /**
   * Deletes the line, or without a line the selected ones that match the filters and can be bought. First asks for a
   * confirmation, which may offer to move the products to a wish list.
   */
  async delete(line?: CartLine): Promise<void> {
    if (this.isDeleteModalOpen) return;
    this.isDeleteModalOpen = true;
    try {
      const toDelete = await this.loadLinesToDelete(line);
      const choice = toDelete && (await this.askForConfirmation(toDelete.showAddWishList));
      if (choice?.moveToWishList) await this.moveToWishList(toDelete!.lineIds, toDelete!.productIds);
      else if (choice) this.removeItems(toDelete!.lineIds);
    } finally {
      this.isDeleteModalOpen = false;
    }
  }

  /**
   * Lets the customer add the products to wish lists, then deletes the lines. If no list is chosen, the lines stay. Visitors
   * must sign in first.
   */
  private async moveToWishList(lineIds: number[], productIds: number[]): Promise<void> {
    const { customerId } = this.session;
    if (!(await this.wishHeart.openWishLists(productIds, /* isAddWish */ true))) return;
    // if a visitor has signed in meanwhile, the lines have new ids
    const isSameCustomer = customerId === this.session.customerId;
    this.removeItems(
      isSameCustomer ? lineIds : productIds.flatMap((id) => this.content.findLineByProduct(id)?.id ?? []),
      /* isMoved */ true,
    );
  }

  /**
   * Returns the ids of the lines to delete and of their products, and whether to offer a wish list. Shows a loading indicator
   * meanwhile. Returns undefined if there are no lines or a request fails.
   * @param line if missing, the selected lines that match the filters and can be bought
   */
  private loadLinesToDelete(line?: CartLine) {
    const lines$ = line ? of([line]) : defer(() => this.content.loadAllSelected());
    const toDelete = lines$.pipe(
      switchMap((lines = []) => {
        if (!lines.length) return EMPTY;
        const lineIds = lines.map(({ id }) => id);
        const productIds = lines.flatMap(({ base }) => base.id ?? []);
        if (!productIds.length) return of({ lineIds, productIds, showAddWishList: false });
        return this.productRest.showAddWishList(this.session.customerId, productIds).pipe(
          this.toasts.rejectEmptyWithToast(),
          map(({ state }) => ({ lineIds, productIds, showAddWishList: state !== 0 })),
        );
      }),
      catchError(() => EMPTY),
    );
    return firstValueFrom(withLoadingIndicator(this.indicators, toDelete), { defaultValue: undefined });
  }

  /**
   * Asks whether to delete the lines, and with `showAddWishList` whether to move their products to a wish list. Returns
   * undefined if the customer cancels.
   */
  private async askForConfirmation(showAddWishList: boolean): Promise<{ moveToWishList: boolean } | undefined> {
    const alert = await this.alerts.create({
      message: 'Do you really want to delete the item?'.zvtranslate(),
      inputs: showAddWishList ? [{ type: 'checkbox', label: 'Move to Wish List'.zvtranslate(), value: true }] : [],
      buttons: [
        { text: 'Cancel'.zvtranslate(), role: 'cancel' },
        { text: 'Confirm'.zvtranslate(), role: 'confirm' },
      ],
    });
    await alert.present();
    const { role, data } = await alert.onDidDismiss<{ values?: boolean[] }>();
    return role === 'confirm' ? { moveToWishList: !!data?.values?.length } : undefined;
  }

  /**
   * Deletes the lines, and reloads the cart, since the response doesn't prove that they are gone. Shows an error if they
   * aren't. Reports the deletion of a single line to the analytics.
   * @param isMoved whether the products are on a wish list now. If not, signed-in customers get a link to the recycle bin.
   */
  private removeItems(ids: number[], isMoved = false): void {
    if (!ids.length) return;
    // no messages about the quantities of deleted lines
    for (const id of ids) this.quantities.suppressMessages(id);
    const request: Observable<unknown> =
      ids.length === 1 ? this.cartRest.removeSingle(ids[0]) : this.cartRest.remove(ids);
    const showSuccess = () => {
      this.showDeleteSuccess = !isMoved && this.session.isLogin();
      announce('The product has been successfully deleted.');
    };
    this.deleting.run(request, {
      // cover the screen: the lines must not be ordered meanwhile, and another deletion would be ignored
      loading: this.indicators,
      isSuccess: (response) => response != null,
      onSuccess: async (line) => {
        if (!(await this.reloadAndVerifyDeletion(ids))) {
          // the page already shows the error of a failed reload
          if (!this.content.error) void this.toasts.show('System error!');
          return;
        }
        showSuccess();
        if (ids.length === 1) this.logRemoveAnalytics(line as CartLine);
      },
      onUnknownOutcome: () =>
        ifServerConfirms(
          defer(() => this.reloadAndVerifyDeletion(ids)),
          showSuccess,
        ),
    });
  }

  /** Reloads the cart. Returns whether the lines are gone, or false if the reload fails. */
  private async reloadAndVerifyDeletion(lineIds: number[]): Promise<boolean> {
    this.content.load('invalidated');
    return (await this.content.whenLoaded()) && !this.content.info?.allZvCartIds?.some((id) => lineIds.includes(id));
  }

  /** Reports the removed product and its price to the analytics, unless the data is incomplete. */
  private logRemoveAnalytics(line: CartLine): void {
    if (!line.base || !line.price) return;
    const { item_id, item_name } = analyticsItem(line);
    const { now, old = now } = line.price;
    const discount = (old - now).toFixed(2);
    this.analytics.logEvent('remove_from_cart', { item_id, item_name, price: old, currency: 'USD', discount });
  }
}
