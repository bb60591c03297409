import { NgTemplateOutlet } from '@angular/common';
import { Component, DoCheck, inject, OnDestroy, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { round } from '../../core/money/round';
import { PageArguments } from '../../core/page-arguments';
import { CartLine } from '../../core/records/cart';
import { CheckCartResult, UnavailableItem } from '../../core/records/checkout';
import { CouponSelection } from '../../core/records/coupon';
import { ResponseState } from '../../core/response-state';
import { RouteHistoryService } from '../../core/util/route-history.service';
import { createSamePageCheck } from '../../core/util/same-page-check';
import { BasePage } from '../../shared/base/base-page';
import { ConfirmRepeatedTapDirective } from '../../shared/confirm-repeated-tap.directive';
import { AnnounceDirective } from '../../shared/directives/announce.directive';
import { MoneyLinesComponent } from '../../shared/money-lines/money-lines.component';
import { BackService } from '../../shared/navigation/back.service';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { AMOUNT_CHANGED } from '../../shared/price/amount-changed';
import { PriceComponent } from '../../shared/price/price.component';
import { LoadReason } from '../../shared/stale-data-policy';
import { ZvCashCouponPage } from '../cart/coupon-cash/zv-cash-coupon.component';
import { AddressBlockComponent } from './address-block.component';
import { CheckoutAddresses } from './checkout-addresses.service';
import { CheckoutContent } from './checkout-content.service';
import { GoneItemsComponent } from './gone-items.component';
import { findMissingBusinessField, findMissingField } from './place-order/missing-fields';
import { CART_CHANGED, OrderPlacement } from './place-order/order-placement.service';
import { ProductItemPage } from './product-item/product-item.page';
import { ShippingChoice } from './shipping-choice.service';
import { ShippingMethodListPage } from './shipping-method-list/shipping-method-list.page';
import { CheckoutSummary, Credits, hasSameTotal, summaryOf } from './summary/order-summary';
import { summaryLines } from './summary/summary-lines';

type MissedGift = Pick<CartLine, 'base' | 'fee'>;

/** A tap on "Place Order" is refused for this long after the amount has changed. */
const MIN_AMOUNT_VISIBLE_MS = 400;

@Component({
  selector: 'app-check-out',
  imports: [
    ...PAGE_IMPORTS,
    AddressBlockComponent,
    ConfirmRepeatedTapDirective,
    GoneItemsComponent,
    MoneyLinesComponent,
    NgTemplateOutlet,
    PriceComponent,
    ProductItemPage,
    AnnounceDirective,
    ShippingMethodListPage,
    ZvCashCouponPage,
  ],
  providers: [CheckoutAddresses, CheckoutContent, OrderPlacement, ShippingChoice],
  templateUrl: './check-out.page.html',
  styleUrl: './check-out.page.css',
})
export class CheckOutPage extends BasePage implements DoCheck, OnDestroy {
  @ViewChild(ShippingMethodListPage) private readonly shipping?: ShippingMethodListPage;
  @ViewChild(ZvCashCouponPage) private readonly cashCoupon?: ZvCashCouponPage;

  readonly addresses = inject(CheckoutAddresses);
  readonly choice = inject(ShippingChoice);
  readonly content = inject(CheckoutContent);
  readonly placement = inject(OrderPlacement);

  readonly credits: Credits = { giftCards: [], isUseCash: this.clientInfo.isUseCash ?? true };
  summary?: CheckoutSummary;
  readonly summaryLines = summaryLines;
  isPlaceOrderDisable = true;
  /** `unavailableKey` of the sold-out items that the customer has hidden. */
  dismissedUnavailable?: string;
  showStockOutGiftProduct = true;

  private readonly pageArguments = inject(PageArguments);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  /** The free gift, if it was sold out when the customer left the cart. */
  readonly missedGift = this.pageArguments.find<MissedGift>(this.query['stockOutGiftProduct']);
  readonly missedGifts: UnavailableItem[] = this.missedGift ? [asUnavailable(this.missedGift)] : [];

  private readonly back = inject(BackService);
  private readonly history = inject(RouteHistoryService);
  private shippingReportTimer?: ReturnType<typeof setTimeout>;
  private amountChangedAt = 0;
  /** Whether "Place Order" was ever enabled. Only then can a tap be meant for an earlier amount. */
  private wasOrderable = false;
  private readonly isStillOnPage = createSamePageCheck();
  /** Lines to order, if the checkout was opened for a part of the cart. */
  private readonly givenLineIds = this.pageArguments.find<number[]>(this.query['checkedOutItemIds']);
  /** Whether the page was entered before. The first time, the constructor has already started to load. */
  private wasEntered = false;
  private isLoadDeferred = false;

  constructor() {
    super();
    this.analytics.setScreenName('Checkout');
    const lineIds = this.givenLineIds ?? this.clientInfo.checkedItemIds;
    this.content.lineIds = lineIds && [...lineIds];
    this.content.refused$.subscribe((response) => void this.onRefused(response));
    this.onSessionChange(() => this.load('session-changed'));
    if (this.clientInfo.isLogin()) this.content.load('first-load');
  }

  /**
   * Reloads the checkout, with newly selected cart lines, when the customer returns before ordering. Asks for a sign-in if
   * necessary.
   */
  ionViewWillEnter(): void {
    const { placement, wasEntered } = this;
    this.wasEntered = true;
    if (!wasEntered || placement.isCheckoutOver) return;
    // the customer may have left the sign-in form to reset their password. `onSessionChange` reloads after the sign-in
    if (!this.clientInfo.isLogin()) return this.checkLogin(() => undefined);
    this.content.resetRebate();
    this.load(this.addNewCartLines() ? 'invalidated' : 'refresh');
  }

  /** Loads the data. Waits for the end of a pending order or address change, since the response could close the page. */
  private load(reason: LoadReason): void {
    this.isLoadDeferred = this.isBlocked;
    if (!this.isLoadDeferred) this.content.load(reason);
  }

  /** Closes the page if the checkout is over. Needed if the payment has replaced another page above it. */
  ionViewDidEnter(): void {
    if (this.placement.isCheckoutOver) void this.back.doBack();
  }

  /**
   * Adds newly selected cart lines to the order, and returns whether there were any. Does nothing if the checkout was opened
   * for a part of the cart, or if lines of the order are no longer selected.
   */
  private addNewCartLines(): boolean {
    const { lineIds } = this.content;
    const selected = this.clientInfo.checkedItemIds;
    if (this.givenLineIds || !selected || !lineIds?.every((id) => selected.includes(id))) return false;
    this.content.lineIds = [...selected];
    return selected.length > lineIds.length;
  }

  /** Starts a deferred load as soon as nothing is pending. Also updates the costs, which depend on several services. */
  ngDoCheck(): void {
    if (this.isLoadDeferred) this.load('invalidated');
    this.updateSummary();
  }

  /** Updates the shown costs, and whether the order can be placed. The first costs also schedule `reportShipping()`. */
  private updateSummary(): void {
    this.isPlaceOrderDisable = !this.canOrder;
    const { needInfo: orderData, shipment } = this.choice;
    if (!orderData) return;
    this.shippingReportTimer ??= setTimeout(() => this.reportShipping(), 1000);
    const summary = summaryOf(orderData, shipment, this.credits);
    if (this.wasOrderable && !hasSameTotal(summary, this.summary)) this.amountChangedAt = Date.now();
    this.summary = summary;
    this.wasOrderable ||= this.canOrder;
  }

  override ngOnDestroy(): void {
    super.ngOnDestroy();
    clearTimeout(this.shippingReportTimer);
  }

  private get isBlocked(): boolean {
    const { addresses, placement } = this;
    return addresses.isBusy || placement.isBusy || placement.isOutcomeUnknown || placement.isCheckoutOver;
  }

  private get canOrder(): boolean {
    return this.content.isComplete && this.cashCoupon?.options.loading === false && !this.isBlocked;
  }

  get isUpdating(): boolean {
    return !this.content.isComplete;
  }

  /** Identifies the sold-out items and the address for which they are sold out. */
  get unavailableKey(): string {
    const { address, items } = this.content;
    return `${address?.id}: ${items.value?.unAvailableList?.map(({ id }) => id)}`;
  }

  /** Value of the goods that count for shipping discounts. Only set if other goods don't count. */
  get discountableUsd(): number | undefined {
    const { items, hasShippingDiscounts, amounts } = this.content;
    return items.value?.showNoShippingDiscountTip && hasShippingDiscounts
      ? (amounts?.noVolumeProductAmount ?? 0)
      : undefined;
  }

  /** Uses the chosen gift cards and the last chosen coupon for the order. */
  onSelectCoupon({ data }: CouponSelection): void {
    this.credits.coupon = data.findLast(({ couponType }) => couponType !== 'Gift');
    this.credits.giftCards = data.filter(({ couponType }) => couponType === 'Gift');
  }

  onCashToggle(isUsed: boolean): void {
    this.credits.isUseCash = isUsed;
  }

  /**
   * Places the order, or shows what must be done first. If the total has just changed, only shows a toast. Asks the customer
   * to accept the duty of the United States, if due. If data is missing or invalid, opens the address form or shows the
   * errors.
   */
  async clickPlaceOrder(): Promise<void> {
    // commits a value that is still being typed
    (document.activeElement as HTMLElement | null)?.blur();
    this.updateSummary();
    const { address, billAddress } = this.content;
    if (!this.canOrder || !address) return;
    if (Date.now() - this.amountChangedAt < MIN_AMOUNT_VISIBLE_MS) {
      return this.toasts.show(AMOUNT_CHANGED);
    }
    const { parcel } = this.choice;
    if (parcel && !(await this.placement.confirmDutyOnce(parcel))) return this.shipping?.scrollToMethods();

    const missing = findMissingField(address, billAddress);
    if (missing) return this.addresses.editAddress(missing.role, missing.field);
    if (!this.shipping?.validAllData()) return;
    const missingForBusiness = findMissingBusinessField(parcel!);
    if (!missingForBusiness) return this.placeOrder();
    void this.toasts.show(missingForBusiness.message);
    return this.addresses.editAddress('address', missingForBusiness.field);
  }

  /**
   * Places the order without checking the form. `placement` still compares the order with the data on the server first. Does
   * nothing if no shipping method is chosen.
   */
  private placeOrder(): void {
    const { choice, content, credits } = this;
    const { needInfo: orderData, shipment, invoiceInfo } = choice;
    if (!orderData || !shipment) return;
    const { cheapestRebateId, cheapestDeliveryId } = content.methods.value!;
    this.placement.place({
      query: this.query,
      lineIds: content.availableIds,
      orderData,
      shipment,
      invoiceInfo,
      credits,
      summary: summaryOf(orderData, shipment, credits),
      cheapestRebateId,
      cheapestDeliveryId,
    });
  }

  /**
   * Called if loading shows that the order can't be placed. Lets the customer correct an address, and then loads again or
   * goes back. For other reasons, returns to the cart with a message, or shows an error. While the outcome of an order is
   * unknown, only loads again afterwards.
   */
  private async onRefused(response: CheckCartResult): Promise<void> {
    // the data is loaded again when the customer returns
    if (!this.isStillOnPage()) return;
    // that order may have emptied the cart
    if (this.placement.isOutcomeUnknown) return void (this.isLoadDeferred = true);
    switch (response.res.state) {
      case ResponseState.BackToCart:
        void this.toasts.show(CART_CHANGED);
        return this.toCart();
      case ResponseState.NameTooLong:
      case ResponseState.ShipAddressInvalid:
      case ResponseState.BillAddressInvalid:
        if (await this.addresses.fixAddress(response)) this.content.load('invalidated');
        else await this.back.doBack();
        return;
      default:
        this.content.showLoadError();
    }
  }

  /** Goes back to the cart, or opens it if the customer came from another page. */
  private async toCart(): Promise<void> {
    if (/\/cart/.test(this.history.getPreviousUrl() ?? '')) await this.back.doBack();
    else await this.navCtrl.navigateRoot('/cart', { replaceUrl: true });
  }

  /** Reports the chosen shipping method for analytics. */
  private reportShipping(): void {
    const { checkedShippingMethod: method } = this.choice;
    this.analytics.logEvent('add_shipping_info', {
      currency: 'USD',
      coupon: this.credits.coupon?.couponCode ?? '',
      shipping_tier: method?.fee === 0 ? 'Free Shipping' : (method?.deliveryName ?? ''),
      value: round((method?.fee ?? 0) / this.clientInfo.currency.rate, 2),
    });
  }
}

const asUnavailable = ({ base }: MissedGift): UnavailableItem => ({
  id: base.id,
  product: { mainImageName: base.image, name: base.name, code: base.code },
});

/** Routes of the page. */
export const CheckOutPageModule: Routes = [
  { path: '', component: CheckOutPage },
  {
    path: 'shipping-address-list',
    loadChildren: () =>
      import('../address/shipping-address-list/shipping-address-list.modal').then(
        (m) => m.ShippingAddressListPageModule,
      ),
  },
  {
    path: 'shipping-method-list',
    loadChildren: () =>
      import('./shipping-method-list/shipping-method-list.page').then((m) => m.ShippingMethodListPageModule),
  },
  {
    path: 'product-item',
    loadChildren: () => import('./product-item/product-item.page').then((m) => m.ProductItemPageModule),
  },
  {
    path: 'product-item-list',
    loadChildren: () => import('./product-item/product-item-list.page').then((m) => m.ProductItemListPageModule),
  },
];
