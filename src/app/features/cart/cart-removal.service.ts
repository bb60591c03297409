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
import { ifConfirmed, Mutation } from '../../shared/mutation';
import { analyticsItem } from '../../shared/price/analytics-item';
import { withLoadingIndicator } from '../../shared/with-loading-indicator';
import { WishHeart } from '../wish-lists/shared/wish-heart.service';
import { CartContent } from './cart-content.service';
import { CartQuantities } from './cart-quantities.service';

/** Takes lines out of the cart, after a question, and on wish for a wish list. */
@Injectable()
export class CartRemoval {
  /** Lines have been deleted, and can be found in the recycle bin. */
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
  private readonly removing = new Mutation();
  /** From the tap until the question has its answer: a second tap would ask again. */
  private isDeleteModalOpen = false;

  /** Asks first. Without a line all go that show a tick. */
  async delete(line?: CartLine): Promise<void> {
    if (this.isDeleteModalOpen) return;
    this.isDeleteModalOpen = true;
    try {
      const offer = await this.askForOffer(line);
      const answer = offer && (await this.ask(offer.showAddWishList));
      if (answer?.moveToWishList) await this.move(offer!.lineIds, offer!.productIds);
      else if (answer) this.removeItems(offer!.lineIds);
    } finally {
      this.isDeleteModalOpen = false;
    }
  }

  /** The lines go only once their products are on a list. */
  private async move(lineIds: number[], productIds: number[]): Promise<void> {
    const { customerId } = this.session;
    if (!(await this.wishHeart.openWishLists(productIds, true))) return;
    // a visitor has signed in on the way, and the lines have new ids
    const isSame = customerId === this.session.customerId;
    this.removeItems(isSame ? lineIds : productIds.flatMap((id) => this.content.findLine(id)?.id ?? []), true);
  }

  /** What it is about, and whether it is not on a wish list yet; nothing when no line is meant or the shop didn't answer. */
  private askForOffer(line?: CartLine) {
    const lines = line ? of([line]) : defer(() => this.content.loadAllSelected());
    const offer = lines.pipe(
      switchMap((found = []) => {
        if (!found.length) return EMPTY;
        const lineIds = found.map(({ id }) => id);
        const productIds = found.flatMap(({ base }) => base.id ?? []);
        if (!productIds.length) return of({ lineIds, productIds, showAddWishList: false });
        return this.productRest.showAddWishList(this.session.customerId, productIds).pipe(
          this.toasts.rejectEmptyWithToast(),
          map(({ state }) => ({ lineIds, productIds, showAddWishList: state !== 0 })),
        );
      }),
      catchError(() => EMPTY),
    );
    return firstValueFrom(withLoadingIndicator(this.indicators, offer), { defaultValue: undefined });
  }

  private async ask(showAddWishList: boolean): Promise<{ moveToWishList: boolean } | undefined> {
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

  private removeItems(ids: number[], moved = false): void {
    if (!ids.length) return;
    for (const id of ids) this.quantities.suppressMessages(id);
    const request: Observable<unknown> =
      ids.length === 1 ? this.cartRest.removeSingle(ids[0]) : this.cartRest.remove(ids);
    const showSuccess = () => {
      this.showDeleteSuccess = !moved && this.session.isLogin();
      announce('The product has been successfully deleted.');
    };
    // whatever the shop answers, the cart tells
    this.removing.run(request, {
      // what is going must neither be ordered nor keep other lines from going
      loading: this.indicators,
      isSuccess: (answer) => answer != null,
      onSuccess: async (line) => {
        if (!(await this.haveGone(ids))) {
          // a cart that didn't come says so itself
          if (!this.content.error) void this.toasts.show('System error!');
          return;
        }
        showSuccess();
        if (ids.length === 1) this.logRemoveAnalytics(line as CartLine);
      },
      onUnknownOutcome: () =>
        ifConfirmed(
          defer(() => this.haveGone(ids)),
          showSuccess,
        ),
    });
  }

  private async haveGone(lineIds: number[]): Promise<boolean> {
    this.content.load('invalidated');
    return (await this.content.whenLoaded()) && !this.content.info?.allZvCartIds?.some((id) => lineIds.includes(id));
  }

  private logRemoveAnalytics(line: CartLine): void {
    if (!line.base || !line.price) return;
    const { item_id, item_name } = analyticsItem(line);
    const { now, old = now } = line.price;
    const discount = (old - now).toFixed(2);
    this.analytics.logEvent('remove_from_cart', { item_id, item_name, price: old, currency: 'USD', discount });
  }
}
