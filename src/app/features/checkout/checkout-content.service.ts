import { inject, Injectable } from '@angular/core';
import { map, Observable, Subject } from 'rxjs';
import { emptyResponseError } from '../../core/http/http-error';
import { MoneyUtils } from '../../core/money/money-utils';
import { CustomerAddress } from '../../core/records/address';
import { AllKindsOfId } from '../../core/records/all-kinds-of-id';
import { CheckCartResult, OrderAmounts, ShippingMethodListResult } from '../../core/records/checkout';
import { ShippingMethod } from '../../core/records/shipping';
import { ResponseState } from '../../core/response-state';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { ClientInfo } from '../../core/session/client-info';
import { ToastHelper } from '../../core/toast-helper';
import { PageType } from '../../core/tracking/codes';
import { reportLoadTime } from '../../core/tracking/report-load-time';
import { isNative } from '../../platform/device';
import { RecordLoader } from '../../shared/record-loader';
import { LoadReason } from '../../shared/stale-data-policy';
import { ShippingMethodNeedInfo } from './need-info';
import { ShippingChoice } from './shipping-choice.service';

/** Returns a copy of the method, with `{}` for `status` and `clue` if they are missing. A missing fee means free shipping. */
const withDefaults = (method: ShippingMethod): ShippingMethod => ({
  ...method,
  fee: method.fee ?? 0,
  feeUsd: method.feeUsd ?? 0,
  status: method.status ?? {},
  clue: method.clue ?? {},
});

/** Returns the main fields of an address as one text, to compare it with another address. */
const comparableText = (address?: CustomerAddress | null): string => {
  const { id, companyName, firstName, lastName, street1, street2, city, state, zip, countryId, phone } = address ?? {};
  const parts = [id, companyName, firstName, lastName, street1, street2, city, state, zip, countryId, phone];
  return parts.map((part) => part ?? '').join('\n');
};

/** Loads the data of the checkout: addresses, items, shipping methods and costs. */
@Injectable()
export class CheckoutContent {
  /** Ids of the cart lines to order. A copy, because the cart page may change its selection meanwhile. */
  lineIds?: number[];
  address?: CustomerAddress;
  billAddress?: CustomerAddress;
  /** Kept until new amounts are loaded. */
  amounts?: OrderAmounts;
  hasShippingDiscounts = false;
  /** Emits when the order can't be placed as it is. `res.state` tells why. */
  readonly refused$ = new Subject<CheckCartResult>();

  private readonly rest = inject(CheckOutRest);
  private readonly choice = inject(ShippingChoice);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  /** Checks whether the order can be placed, and loads its addresses. */
  readonly check = new RecordLoader(
    () => this.rest.checkCart(this.address?.id, this.billAddress?.id),
    (response) => this.onCheckSuccess(response),
  );
  /** Loads the first list page of the items of each storefront. If no items are left, emits `refused$`. */
  readonly items = new RecordLoader(
    () => this.rest.loadCheckoutItems({ page: 1, selectedPage: 1, ...this.orderParams }),
    ({ zvPageData }) => {
      if (!zvPageData?.datas?.length) this.refused$.next({ res: { state: ResponseState.BackToCart } });
    },
  );
  readonly methods = new RecordLoader(
    () => this.fetchMethods(this.rebateId),
    (response) => this.onMethodsLoaded(response),
  );

  /** Id of the shipping discount for the next request. */
  private rebateId?: number | null;
  /** Id of the shipping discount in the shown costs. */
  private shownRebateId?: number | null;
  private loadStartedAt?: number;
  /** Reason for the last check, and for the requests that follow it. */
  private checkReason: LoadReason = 'first-load';

  private get orderParams() {
    const { customerId, currencyId } = this.session;
    return { customerId, currencyId, zvCkCartIds: this.lineIds };
  }

  get isComplete(): boolean {
    const { check, items, methods } = this;
    return [check, items, methods].every(({ value, loading, error }) => value && !loading && !error);
  }

  get availableIds(): number[] {
    const unavailableIds = this.items.value?.unAvailableList?.map(({ id }) => id) ?? [];
    return (this.lineIds ?? []).filter((id) => !unavailableIds.includes(id));
  }

  /** Loads all costs of the order, to compare them with the shown costs. If they are missing, shows an error and fails. */
  fetchCosts(): Observable<ShippingMethodNeedInfo> {
    // only costs with the same discount can be compared
    return this.fetchMethods(this.shownRebateId).pipe(
      map((response) => (response?.totalPrice ? response : undefined)),
      this.toasts.rejectEmptyWithToast(),
      map((response) => this.toOrderData(response)),
    );
  }

  /**
   * Emits whether the server has the shown addresses. They may have been edited elsewhere, or the server may have ignored the
   * last selection.
   */
  areAddressesUnchanged(): Observable<boolean> {
    const { address: shownAddress, billAddress: shownBillAddress } = this;
    return this.rest.checkCart(shownAddress?.id, shownBillAddress?.id).pipe(
      this.toasts.rejectEmptyWithToast(),
      map(
        ({ address, billAddress }) =>
          comparableText(address) === comparableText(shownAddress) &&
          comparableText(billAddress) === comparableText(shownBillAddress),
      ),
    );
  }

  /** Loads the shipping methods. Their costs include the given discount, if any. */
  private fetchMethods(rebateId: number | null | undefined): Observable<ShippingMethodListResult> {
    return this.rest.shippingMethodList({
      ...this.orderParams,
      addressId: this.address?.id,
      excludeShippingId: null,
      hasFiscalno: null,
      hasEorino: null,
      rebateId,
    });
  }

  /** Emits whether all these lines have left the cart, as after an order. Emits undefined if only sold-out lines are left. */
  haveLeftCart(zvCkCartIds: number[]): Observable<boolean | undefined> {
    return this.rest.loadCheckoutItems({ page: 1, selectedPage: 1, ...this.orderParams, zvCkCartIds }).pipe(
      map(({ zvPageData, unAvailableList }) => {
        if (zvPageData?.datas?.length) return false;
        return unAvailableList?.length ? undefined : true;
      }),
    );
  }

  /**
   * Checks whether the order can be placed, and loads its data if so. `reason` decides which old data stays on the screen
   * meanwhile.
   */
  load(reason: LoadReason): void {
    this.loadStartedAt = Date.now();
    // the shown amounts may be in the old currency
    if (reason === 'session-changed') this.clearMethods();
    this.methods.cancel();
    // without methods, show the skeleton again instead of the old error
    if (!this.methods.value) this.methods.error = undefined;
    this.checkReason = this.methods.value ? reason : 'first-load';
    this.check.load(this.checkReason);
  }

  loadItemsAndCosts(reason: LoadReason): void {
    this.items.load(reason);
    this.methods.load(reason);
  }

  /** Removes the shipping methods and their costs. Only `amounts` stays. */
  clearMethods(): void {
    this.choice.needInfo = undefined;
    this.methods.clear();
  }

  /** Lets the server choose the best shipping discount again, since address or cart have changed. */
  resetRebate(): void {
    this.rebateId = null;
  }

  /** Shows the addresses, and loads the items and costs for them. If the order can't be placed, only emits `refused$`. */
  private onCheckSuccess(response: CheckCartResult): void {
    if (response.res.state !== ResponseState.Success) return this.refused$.next(response);
    // some servers accept the cart of a customer who has no address yet
    if (!response.address) return this.refused$.next({ ...response, res: { state: ResponseState.ShipAddressInvalid } });
    const isOtherAddress = response.address.id !== this.address?.id;
    if (isOtherAddress) this.clearMethods();
    this.address = response.address;
    this.billAddress = response.billAddress ?? undefined;
    this.loadItemsAndCosts(isOtherAddress ? 'first-load' : this.checkReason);
  }

  showLoadError(): void {
    this.check.error = emptyResponseError();
  }

  /**
   * Shows the loaded shipping methods and costs, and keeps the customer's choice if possible. If the costs have no shipping
   * discount, remembers the best one for the next request, and checks whether there are any.
   */
  private onMethodsLoaded(response: ShippingMethodListResult): void {
    this.shownRebateId = this.rebateId;
    this.amounts = response.totalPrice;
    const orderData = this.toOrderData(response);
    this.choice.applyOrderData(orderData);
    if (this.loadStartedAt && isNative()) reportLoadTime(PageType.CheckOutPage, Date.now() - this.loadStartedAt);
    this.loadStartedAt = undefined;
    if (this.rebateId) return;
    this.rebateId = response.cheapestRebateId;
    this.checkShippingDiscounts(response, orderData.shippingMethodList);
  }

  /** Combines the response with data of the order that is already loaded, such as the address. */
  private toOrderData(response: ShippingMethodListResult): ShippingMethodNeedInfo {
    const {
      totalPrice: amounts,
      otherClue: orderFlags,
      usaTariffSetting,
      taxSetting,
      vipRatingId,
      vipRebate,
    } = response;
    const { allKindsOfId: customsIds, under140TipIds } = this.check.value!;
    const isShippedTogether = !!orderFlags?.togetherFreight;
    // `zvProductUsd` leaves out the second storefront
    const productAmount = (isShippedTogether ? amounts.productUsd : amounts.zvProductUsd) ?? 0;
    const { currency } = this.session;
    return {
      address: this.address!,
      currency,
      shippingMethodList: response.zvShippingMethod?.map(withDefaults) ?? [],
      invoice: response.zvInvoice ?? {},
      gstStatus: !!orderFlags?.gstStatus,
      taxSetting,
      allKindsOfId: new AllKindsOfId(customsIds),
      under140TipIds: under140TipIds ?? [],
      totalPrice: amounts,
      minFreightRebateMap: response.minFreightRebateMap ?? {},
      vipRebate,
      vipRatingId,
      productAmount,
      productAmountRate: MoneyUtils.getMoneyOfCurrencyNoSingle(currency, productAmount),
      togetherFreight: isShippedTogether,
      usaTariffSetting,
      hasLimitProduct: response.limitProduct ?? 0,
    };
  }

  /** Asks the server whether there are shipping discounts for the available methods, and updates `hasShippingDiscounts`. */
  private checkShippingDiscounts(
    { totalPrice: amounts, ...response }: ShippingMethodListResult,
    methods: ShippingMethod[],
  ): void {
    const available = methods.filter(({ status }) => !status.embargo);
    if (!available.length) return;
    const ids = available.map(({ deliveryId }) => `${deliveryId},`).join('');
    const { noVolumeProductAmount: discountableUsd } = amounts;
    this.rest.freightRebateInfo(discountableUsd, ids, response.cheapestRebateId, response.totalBatch).subscribe({
      next: (tips) => (this.hasShippingDiscounts = tips?.state === 0 && !!tips.data?.length),
      error: () => undefined,
    });
  }
}
