import { Component, ElementRef, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, EMPTY, map, takeUntil } from 'rxjs';
import { announce } from '../../../core/announce';
import { suppressErrorToast } from '../../../core/http/http-error';
import {
  ReplacementCartData,
  ReplacementCartInfo,
  ReplacementCartLine,
  ReselectedShipping,
} from '../../../core/records/replacement';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmAlertHelper } from '../../../shared/confirm/confirm-alert-helper';
import { confirmAction } from '../../../shared/global-modal/confirm-action';
import { MoneyLinesComponent } from '../../../shared/money-lines/money-lines.component';
import { ifServerConfirms, Mutation, wasNotRefused } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import { LoadReason } from '../../../shared/stale-data-policy';
import { openRepacking } from '../../cart/repacking/open-repacking';
import { ChosenCategory, openCategoryFilter } from '../../catalogue/shared/category-filter/cat-filter.component';
import { openDelivery, ReplacementParcel } from '../delivery/open-delivery';
import { Bill, cartBill } from '../shared/bill';
import { REPLACEMENT_TYPE } from '../shared/codes';
import { OrderHeadComponent } from '../shared/order-head.component';
import { currencyToShow, orderMoney } from '../shared/order-money';
import { ParcelCostsComponent } from '../shared/parcel-costs.component';
import { SettleFootComponent } from '../shared/settle-foot.component';
import { ReplacementLineComponent } from './replacement-line.component';
import { ReplacementPlacement } from './replacement-placement.service';
import { ReplacementQuantities } from './replacement-quantities.service';
import { unavailableCodes, unavailableMessage } from './unavailable-lines';

const UNAVAILABLE_TEXT =
  'Some replacements above are out of stock. Please remove them from your shopping cart before checking out.';

/** Shows the replacements for the missing goods of an order and the new costs, and places the order. */
@Component({
  selector: 'app-replacement-cart',
  imports: [
    ...PAGE_IMPORTS,
    MoneyLinesComponent,
    OrderHeadComponent,
    ParcelCostsComponent,
    ReplacementLineComponent,
    SettleFootComponent,
  ],
  providers: [ReplacementPlacement, ReplacementQuantities],
  templateUrl: './replacement-cart.page.html',
  styleUrl: './replacement-cart.page.css',
})
export class ReplacementCartPage extends BasePage {
  readonly orderId: string = inject(ActivatedRoute).snapshot.queryParams['orderId'] ?? '';
  category: ChosenCategory = { id: 0 };
  readonly data = new RecordLoader<ReplacementCartData>(
    () => this.fetchCart(),
    (data) => this.onCartLoaded(data),
  );
  bill?: Bill;
  /** Whether the customer has tried to order with an unsuitable shipping method. */
  isShow = false;
  readonly removing = new Mutation();
  readonly quantities = inject(ReplacementQuantities);

  private isVisible = false;
  /** Product codes of the replacements that can't be ordered in this quantity. */
  private replacementCodes: string[] = [];
  private readonly freeMethodRequest = new LatestRequest();
  private readonly rest = inject(ReplacementRest);
  private readonly alertCtrl = inject(AlertController);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly placement = inject(ReplacementPlacement);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    super();
    this.quantities.orderId = this.orderId;
    this.quantities.settled$.pipe(takeUntil(this.destroy$)).subscribe(({ id, qty }) => {
      this.updateLoadedQty(id, qty);
      if (this.isVisible) this.load('invalidated');
    });
    this.onSessionChange(() => this.load('session-changed'));
  }

  ionViewWillEnter(): void {
    this.isVisible = true;
    this.load('refresh');
  }

  /** Stops loading the cart, whose messages must not appear over another page. */
  ionViewWillLeave(): void {
    this.isVisible = false;
    this.freeMethodRequest.cancel();
    this.data.cancel();
  }

  /** Loads the cart. Cancels a pending search for a free shipping method. */
  load(reason: LoadReason): void {
    this.freeMethodRequest.cancel();
    this.data.load(reason);
  }

  get products(): ReplacementCartLine[] {
    return this.data.value?.replacementCarts ?? [];
  }

  get subtotal(): string {
    return orderMoney(this.data.value?.subtotal, this.data.value?.appCurrency);
  }

  /** Whether the customer can choose the shipping method. With free shipping, only if the server allows it. */
  get canChooseMethod(): boolean {
    const { freeShipping, showShippingCalculate } = this.data.value!.cartInfo;
    return !freeShipping || !!showShippingCalculate;
  }

  /** Whether the amounts on the screen are about to change. */
  get isBusy(): boolean {
    return (
      this.placement.placing.isPending || this.removing.isPending || this.quantities.isPending || this.data.loading
    );
  }

  /** Lets the customer choose a category. If they do, loads only its replacements. */
  async clickFilterCat(): Promise<void> {
    const category = await openCategoryFilter(this.modalCtrl, this.data.value?.catFilters ?? [], this.category);
    if (!category) return;
    this.category = category;
    this.load('invalidated');
  }

  /** Opens the form for repacking a replacement, and reloads the cart if the customer has saved it. */
  async clickFeeInfo(line: ReplacementCartLine): Promise<void> {
    const { appCurrency } = this.data.value!;
    // `cartType` 1 is the replacement cart
    const props = { idx: this.products.indexOf(line), itemId: line.id, cartType: 1, appCurrency };
    if (await openRepacking(this.modalCtrl, props)) this.load('invalidated');
  }

  /** Deletes a replacement after a confirmation, and then reloads the cart. */
  deleteOnlyProduct({ productId }: ReplacementCartLine): void {
    const isGone = this.fetchCart().pipe(
      map((cart) => !cart.replacementCarts?.some((line) => line.productId === productId)),
    );
    const onDeleted = () => {
      announce('Removed');
      this.load('invalidated');
    };
    const remove = () => {
      this.quantities.suppressMessages(productId);
      this.removing.run(this.rest.deleteReplacement(this.orderId, productId), {
        loading: this.loadingCtrl,
        isSuccess: wasNotRefused,
        onSuccess: onDeleted,
        onUnknownOutcome: () => ifServerConfirms(isGone, onDeleted),
      });
    };
    void ConfirmAlertHelper.deleteAltCancelRefresh(this.alertCtrl, () => undefined, remove);
  }

  /** Lets the customer choose a shipping method. If they do, shows the new costs. */
  async toReplacementDelivery(): Promise<void> {
    const { cartInfo, replacementCartsCount: productCount, appCurrency } = this.data.value!;
    const { deliveryId, showShippingCalculate } = cartInfo;
    const props = {
      orderId: this.orderId,
      deliveryId,
      invoiceCategory: productCount,
      stop: ReplacementParcel.Replacement,
      appCurrency,
    };
    const choice = await openDelivery(this.modalCtrl, props);
    if (!choice) return;
    // a pending response would bring back the old method
    if (this.data.loading || !this.data.value || !choice.cartInfo) return this.load('invalidated');
    this.freeMethodRequest.cancel();
    this.applyShippingMethod(choice, { ...choice.cartInfo, showShippingCalculate });
  }

  /**
   * After a confirmation, places the order, or shows a message if replacements are unavailable. If the shipping method is
   * unsuitable, only highlights the warning about it.
   */
  showPlaceOrder(): void {
    // after a change of quantity, the customer must see the new costs first
    if (this.isBusy) return;
    if (!this.data.value?.cartInfo.isMeetCurrentFreight) {
      this.isShow = true;
      this.page.querySelector('app-parcel-costs')?.scrollIntoView({ behavior: 'smooth', block: 'center' });
      return;
    }
    confirmAction(this.modalCtrl, 'Please confirm if you want to submit the replacement now?', () =>
      this.placeOrderReplacement(),
    );
  }

  toHelpPage(): void {
    openHelpPage('replacements');
  }

  /** Opens the list "Find in Stock". The cart reloads afterwards, since it may change there. */
  toReplacementList(): void {
    this.data.markOutdated();
    const { orderId } = this;
    // another URL each time, so that a new page opens. `isRestBatchType` selects the list
    openPage(this.navCtrl, `/replacement-list/${Date.now()}`, { orderId, isRestBatchType: 'true' });
  }

  private placeOrderReplacement(): void {
    if (this.replacementCodes.length) return void this.toasts.show(UNAVAILABLE_TEXT);
    this.placement.place(this.orderId, this.data.value!.cartInfo.deliveryId, () => this.reloadAllCategories());
  }

  private reloadAllCategories(): void {
    this.category = { id: 0 };
    this.load('invalidated');
  }

  /**
   * Updates the costs, and reports unavailable replacements. Shows all categories if the chosen one is empty. Replaces an
   * unsuitable free shipping method.
   */
  private onCartLoaded(data: ReplacementCartData): void {
    data.appCurrency = currencyToShow(data.appCurrency);
    this.updateBill();
    if (this.category.id && !this.products.length) return this.reloadAllCategories();
    this.replacementCodes = unavailableCodes(this.products);
    if (this.replacementCodes.length) void this.showReplacementCodes();
    if (data.cartInfo.freeShipping && !data.cartInfo.isMeetCurrentFreight) this.selectFreeMethod();
  }

  /** Opens an alert with the codes of the unavailable replacements. */
  private async showReplacementCodes(): Promise<void> {
    const alert = await this.alertCtrl.create({
      header: 'Please Note'.zvtranslate(),
      message: unavailableMessage(this.replacementCodes),
      buttons: [{ text: 'OK', role: 'confirm' }],
    });
    await alert.present();
  }

  private fetchCart() {
    return this.rest.showReplacement(this.orderId, this.category.id, REPLACEMENT_TYPE);
  }

  /** Selects another free shipping method, if any, since the current one is unsuitable. Shows the new costs. */
  private selectFreeMethod(): void {
    const { rest, orderId } = this;
    const request = rest
      .freeShippingMethodInReplacement(orderId)
      .pipe(concatMap((id) => (id && id > 0 ? rest.reSelectShippingMethod(orderId, id) : EMPTY)));
    this.freeMethodRequest.switchTo(request).subscribe({
      next: (response) => response?.cartInfo && this.applyShippingMethod(response, response.cartInfo),
      // the customer can choose a method by hand
      error: suppressErrorToast,
    });
  }

  /** Shows the new shipping method and the new costs without reloading the cart. */
  private applyShippingMethod(
    { showPayTitle, showPayAmount }: ReselectedShipping,
    cartInfo: ReplacementCartInfo,
  ): void {
    const cart = this.data.value!;
    // the amount to pay is hidden if it is 0
    const isShowPayTitle = showPayAmount == null ? cart.isShowPayTitle : showPayAmount !== 0;
    this.data.value = { ...cart, cartInfo, showPayTitle, showPayAmount, isShowPayTitle };
    this.updateBill();
  }

  private updateBill(): void {
    this.bill = cartBill(this.data.value!, () => this.toHelpPage());
  }

  /** Updates a quantity in the loaded cart. */
  private updateLoadedQty(productId: number, orderQty: number): void {
    const { value } = this.data;
    if (!value) return;
    const replacementCarts = this.products.map((line) => (line.productId === productId ? { ...line, orderQty } : line));
    this.data.value = { ...value, replacementCarts };
  }
}

/** Routes of the page. */
export const ReplacementCartPageModule: Routes = [{ path: '', component: ReplacementCartPage }];
