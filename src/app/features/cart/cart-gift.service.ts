import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, finalize, firstValueFrom, map, startWith } from 'rxjs';
import { orDefault } from '../../core/http/http-error';
import { GiftProduct } from '../../core/records/cart';
import { ApiResult, ResponseState } from '../../core/response-state';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { checkAfterDelay, ifConfirmed, Mutation, wasNotRefused } from '../../shared/mutation';
import { CartContent } from './cart-content.service';
import { giftToShow, isAvailable, minGiftAmount, offeredGifts } from './rules/gifts';

export interface GiftForOrder {
  /** The line under which it is ordered. */
  lineId?: number;
  /** Others were faster: it doesn't come along. */
  soldOutGift?: GiftProduct;
}

/** The free gift: which one shows, whether it comes along, and that the shop knows. What the customer said about it stands. */
@Injectable()
export class CartGift {
  /** For the customer to choose from. */
  currentGiftProducts: GiftProduct[] = [];
  /** The one that shows. */
  giftProduct?: GiftProduct;
  /** It comes along. */
  checkedGiftProduct = false;
  /** US dollars from which on there is one. */
  minPrice = 0;

  private readonly session = ClientInfo.instance;
  private readonly content = inject(CartContent);
  private readonly rest = inject(ShoppingCartRest);
  private readonly toasts = inject(ToastHelper);
  /** What the customer has just chosen, until it is known whether the shop does so. */
  private wish?: ClientInfo['giftChoice'];
  /** What the shop heard last. It hears the same again only when the whole cart has arrived anew. */
  private told = '';
  private readonly telling = new Mutation();

  constructor() {
    // made when its row shows, which is when the cart has arrived
    this.content.loaded$.pipe(startWith('cart'), takeUntilDestroyed()).subscribe((what) => {
      if (what === 'cart') this.told = '';
      this.showGiftProduct();
    });
  }

  /** The customer takes the gift that shows, or does without. */
  clickCheckedGiftProduct(): void {
    if (this.giftProduct) this.choose(this.giftProduct, this.checkedGiftProduct);
  }

  /** The customer tapped a gift in the list: the one that comes along already is one too many. */
  replaceGift(gift: GiftProduct): void {
    const isSame = gift.base.id === this.giftProduct?.base.id;
    if (isAvailable(gift)) this.choose(gift, isSame && this.checkedGiftProduct);
  }

  /** Before the checkout. Nothing when the shop doesn't answer. */
  async checkGift(): Promise<GiftForOrder | undefined> {
    const { giftProduct, checkedGiftProduct } = this;
    if (!giftProduct || !checkedGiftProduct) return {};
    const request = this.rest.checkGift(giftProduct.base.id, giftProduct.activityId).pipe(
      this.toasts.rejectEmptyWithToast(),
      map(({ state, data }): GiftForOrder => {
        if (state === ResponseState.Success) return { lineId: data as number };
        return state === ResponseState.SystemError ? { soldOutGift: data as GiftProduct } : {};
      }),
      catchError(() => EMPTY),
    );
    return firstValueFrom(request, { defaultValue: undefined });
  }

  private choose({ base }: GiftProduct, isRefused: boolean): void {
    this.wish = { productId: base.id, isRefused };
    this.told = '';
    this.showGiftProduct();
  }

  private showGiftProduct(): void {
    const { page, statistic } = this.content;
    const choice = this.wish ?? this.session.giftChoice;
    const activities = page?.giftActivity ?? [];
    const offered = offeredGifts(activities, statistic?.productTotalAmount ?? 0);
    this.minPrice = minGiftAmount(activities);
    this.giftProduct = giftToShow(offered, choice?.productId ?? statistic?.giftProductId);
    this.checkedGiftProduct = !!this.giftProduct && isAvailable(this.giftProduct) && !choice?.isRefused;
    // the one that shows comes first
    const { giftProduct } = this;
    this.currentGiftProducts = giftProduct ? [giftProduct, ...offered.filter((gift) => gift !== giftProduct)] : [];
    this.tellShop(statistic?.giftProductId ?? undefined);
  }

  /**
   * The shop gives the gift that shows, or none. When it has heard so and gives another one, or none, its word stands; a gift
   * that the customer does without it may go on naming.
   */
  private tellShop(given: number | undefined): void {
    const { giftProduct, checkedGiftProduct, wish } = this;
    if (!giftProduct || this.telling.isPending) return;
    const wanted = checkedGiftProduct ? giftProduct.base.id : undefined;
    const news = `${giftProduct.activityId} ${giftProduct.base.id} ${checkedGiftProduct}`;
    if (wanted !== given && news !== this.told) {
      this.told = news;
      return this.tell(giftProduct, wanted);
    }
    this.wish = undefined;
    if (wanted === given || !wanted) this.session.giftChoice = wish ?? this.session.giftChoice;
    else if (wish) this.showGiftProduct();
    else this.checkedGiftProduct = !!given;
  }

  private tell({ base, activityId }: GiftProduct, wanted: number | undefined): void {
    const { content, telling } = this;
    const request = this.rest.addGiftToCart(base.id, activityId, wanted !== undefined);
    const look = (answer?: ApiResult<number>) => {
      content.giftCartId = answer?.data;
      content.loadCartStatis();
    };
    // nobody asked for the gift that the app proposes
    if (!this.wish) return void telling.exhaust(request.pipe(orDefault(undefined))).subscribe(look);

    const asBefore = () => {
      this.wish = undefined;
      // once this has come to its end
      queueMicrotask(() => this.showGiftProduct());
    };
    const isGiven = content.fetchStatistic().pipe(map(({ giftProductId }) => giftProductId === wanted));
    // no sum tells that the customer does without, and to say so twice does no harm
    const isHeard = checkAfterDelay(request).pipe(map((answer) => answer !== false && wasNotRefused(answer)));
    telling.run(request, {
      isSuccess: (answer) => !!answer && wasNotRefused(answer),
      onSuccess: look,
      onRefused: () => {
        void this.toasts.show('System error!');
        asBefore();
      },
      onNotApplied: asBefore,
      onUnknownOutcome: () => (wanted ? ifConfirmed(isGiven, () => undefined) : isHeard).pipe(finalize(look)),
    });
  }
}
