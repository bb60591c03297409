import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, finalize, firstValueFrom, map, of, startWith, switchMap } from 'rxjs';
import { orDefault } from '../../core/http/http-error';
import { GiftProduct } from '../../core/records/cart';
import { ApiResult, ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { checkAfterDelay, ifServerConfirms, Mutation, wasNotRefused } from '../../shared/mutation';
import { CartContent } from './cart-content.service';
import { giftToShow, isAvailable, minGiftAmount, offeredGifts } from './rules/gifts';

export interface GiftForOrder {
  lineId?: number;
  /** The chosen gift, if it has sold out meanwhile. */
  soldOutGift?: GiftProduct;
}

/** Chooses the free gift that the cart shows, and tells the server. The customer's choice has priority. */
@Injectable()
export class CartGift {
  /** All gifts on offer, the shown one first. */
  currentGiftProducts: GiftProduct[] = [];
  /** The gift that the cart shows. */
  giftProduct?: GiftProduct;
  /** Whether the shown gift is part of the order. */
  checkedGiftProduct = false;
  /** Least value of the goods for a free gift, in US dollars. */
  minPrice = 0;

  private readonly session = ClientInfo.instance;
  private readonly content = inject(CartContent);
  private readonly rest = inject(ShoppingCartRest);
  private readonly toasts = inject(ToastHelper);
  /** The customer's new choice, until the server has accepted or refused it. */
  private pendingChoice?: ClientInfo['giftChoice'];
  /** The choice that was sent last. Not sent again until the cart is reloaded or the customer chooses. */
  private sentChoiceKey = '';
  /** Product id of the gift that was added since the cart was loaded. The server's totals may not name it. */
  private addedGiftId?: number;
  private readonly updating = new Mutation();

  constructor() {
    // when the service is created, the cart is already loaded
    this.content.loaded$.pipe(startWith('cart'), takeUntilDestroyed()).subscribe((loaded) => {
      if (loaded === 'cart') {
        this.sentChoiceKey = '';
        this.addedGiftId = undefined;
      }
      this.updateGift();
    });
  }

  /** Adds the shown gift to the order, or removes it. */
  clickCheckedGiftProduct(): void {
    if (this.giftProduct) this.setChoice(this.giftProduct, this.checkedGiftProduct);
  }

  /** Adds the gift to the order, or removes it if the order already contains it. */
  replaceGift(gift: GiftProduct): void {
    const isSame = gift.base.id === this.giftProduct?.base.id;
    if (isAvailable(gift)) this.setChoice(gift, isSame && this.checkedGiftProduct);
  }

  /**
   * Makes sure that the gift is in the cart, and checks whether it is still available. Returns its `lineId`, or `soldOutGift`
   * if it has sold out. Returns an empty object if the order gets no gift, and undefined if the check fails.
   */
  async checkGift(): Promise<GiftForOrder | undefined> {
    const { giftProduct, checkedGiftProduct } = this;
    if (!giftProduct || !checkedGiftProduct) return {};
    const gift = [giftProduct.base.id, giftProduct.activityId] as const;
    // the totals may name a gift that the cart doesn't contain yet
    const addition = this.content.giftCartId
      ? of(undefined)
      : this.rest.addGiftToCart(...gift, true).pipe(orDefault(undefined));
    const request = addition.pipe(
      switchMap(() => this.rest.checkGift(...gift)),
      this.toasts.rejectEmptyWithToast(),
      map(({ state, data }): GiftForOrder => {
        if (state === ResponseState.Success) return { lineId: data as number };
        // here `SystemError` means sold out
        return state === ResponseState.SystemError ? { soldOutGift: data as GiftProduct } : {};
      }),
      catchError(() => EMPTY),
    );
    return firstValueFrom(request, { defaultValue: undefined });
  }

  /**
   * Shows the customer's choice of a gift, and makes sure that the server has it, too.
   * @param isRefused whether the customer doesn't want the gift. The cart continues to show it.
   */
  private setChoice({ base }: GiftProduct, isRefused: boolean): void {
    this.pendingChoice = { productId: base.id, isRefused };
    this.sentChoiceKey = '';
    this.updateGift();
  }

  /** Updates the gifts that the cart shows, and synchronizes the choice with the server. */
  private updateGift(): void {
    const { lastListPage, statistic } = this.content;
    const customerChoice = this.pendingChoice ?? this.session.giftChoice;
    const activities = lastListPage?.giftActivity ?? [];
    const offered = offeredGifts(activities, statistic?.productTotalAmount ?? 0);
    this.minPrice = minGiftAmount(activities);
    // 0 means none, too
    const serverGiftId = statistic?.giftProductId || undefined;
    const chosenId = customerChoice?.productId ?? serverGiftId ?? lastListPage?.giftProductId;
    this.giftProduct = giftToShow(offered, chosenId);
    this.checkedGiftProduct = !!this.giftProduct && isAvailable(this.giftProduct) && !customerChoice?.isRefused;
    const { giftProduct } = this;
    this.currentGiftProducts = giftProduct ? [giftProduct, ...offered.filter((gift) => gift !== giftProduct)] : [];
    this.syncWithServer(serverGiftId ?? this.addedGiftId);
  }

  /**
   * Compares the shown choice with the gift in the server's totals. If they differ, sends the choice, but only once. If they
   * agree or the gift was removed, stores the customer's choice. If they still differ after sending, drops the choice and
   * corrects the cart.
   */
  private syncWithServer(serverGiftId: number | undefined): void {
    const { giftProduct, checkedGiftProduct, pendingChoice } = this;
    if (!giftProduct || this.updating.isPending) return;
    const wantedId = checkedGiftProduct ? giftProduct.base.id : undefined;
    const choiceKey = `${giftProduct.activityId} ${giftProduct.base.id} ${checkedGiftProduct}`;
    if (wantedId !== serverGiftId && choiceKey !== this.sentChoiceKey) {
      this.sentChoiceKey = choiceKey;
      return this.sendChoice(giftProduct, wantedId);
    }
    this.pendingChoice = undefined;
    // removing the gift always counts as accepted, because the totals may continue to name it
    if (wantedId === serverGiftId || !wantedId) this.session.giftChoice = pendingChoice ?? this.session.giftChoice;
    else if (pendingChoice) this.updateGift();
    else this.checkedGiftProduct = !!serverGiftId;
  }

  /**
   * Adds the gift to the order on the server, or removes it, and then reloads the totals. If the customer's choice can't be
   * saved, shows an error and the former gift.
   * @param wantedId id of the gift, or undefined to remove it from the order
   */
  private sendChoice({ base, activityId }: GiftProduct, wantedId: number | undefined): void {
    const { content, updating } = this;
    const request = this.rest.addGiftToCart(base.id, activityId, wantedId !== undefined);
    const onResponse = (response?: ApiResult<number>) => {
      content.giftCartId = response?.data;
      this.addedGiftId = response?.data && wantedId;
      content.loadCartStatis();
    };
    if (!this.pendingChoice) return void updating.exhaust(request.pipe(orDefault(undefined))).subscribe(onResponse);

    const revert = () => {
      this.pendingChoice = undefined;
      // wait until `updating` has ended, because nothing is sent before
      queueMicrotask(() => this.updateGift());
    };
    const isApplied = content.fetchStatistic().pipe(map(({ giftProductId }) => giftProductId === wantedId));
    // the totals don't show whether the gift was removed, so remove it again, which does no harm
    const repeatRemoval = checkAfterDelay(request).pipe(
      map((response) => response !== false && wasNotRefused(response)),
    );
    updating.run(request, {
      isSuccess: (response) => !!response && wasNotRefused(response),
      onSuccess: onResponse,
      onRefused: () => {
        void this.toasts.show('System error!');
        revert();
      },
      onNotApplied: revert,
      onUnknownOutcome: () =>
        (wantedId ? ifServerConfirms(isApplied, () => undefined) : repeatRemoval).pipe(finalize(onResponse)),
    });
  }
}
