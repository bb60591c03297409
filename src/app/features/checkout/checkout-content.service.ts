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

/** Of a method without notices and marks the shop may say neither. */
const withDefaults = (method: ShippingMethod): ShippingMethod => ({
  ...method,
  status: method.status ?? {},
  clue: method.clue ?? {},
});

/** Returns the parts of an address that the screen shows, with its id. The shop may leave out what is empty. */
const shownParts = (address?: CustomerAddress | null): string => {
  const { id, companyName, firstName, lastName, street1, street2, city, state, zip, countryId, phone } = address ?? {};
  const parts = [id, companyName, firstName, lastName, street1, street2, city, state, zip, countryId, phone];
  return parts.map((part) => part ?? '').join('\n');
};

/** What the shop says about the order to be: whether it is possible, where it goes, what is in it and how it can travel. */
@Injectable()
export class CheckoutContent {
  /** The lines to order, as they were when the checkout opened: the cart below goes on with its own list. */
  lineIds?: number[];
  address?: CustomerAddress;
  billAddress?: CustomerAddress;
  /** The last ones that came: they stand until others do. */
  amounts?: OrderAmounts;
  /** Some goods have no shipping discount, and there is one. */
  hasFreightTips = false;
  /** The shop can't take the order as it is. */
  readonly refused$ = new Subject<CheckCartResult>();

  private readonly rest = inject(CheckOutRest);
  private readonly choice = inject(ShippingChoice);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  readonly check = new RecordLoader(
    () => this.rest.checkCart(this.address?.id, this.billAddress?.id),
    (response) => this.onCheckSuccess(response),
  );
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

  private rebateId?: number | null;
  /** The shipping discount with which the shown costs were calculated. */
  private shownRebateId?: number | null;
  /** When the check began, until everything is there. */
  private loadStartedAt?: number;
  /** Why the check began: what follows it is asked for the same reason. */
  private why: LoadReason = 'replace';

  private get orderParams() {
    const { customerId, currencyId } = this.session;
    return { customerId, currencyId, zvCkCartIds: this.lineIds };
  }

  /** All that belongs to the order has come, and belongs together. */
  get isComplete(): boolean {
    const { check, items, methods } = this;
    return [check, items, methods].every(({ value, loading, error }) => value && !loading && !error);
  }

  /** What can still be had of it. */
  get availableIds(): number[] {
    const unavailableIds = this.items.value?.unAvailableList?.map(({ id }) => id) ?? [];
    return (this.lineIds ?? []).filter((id) => !unavailableIds.includes(id));
  }

  /** Loads what the order would cost now. The screen stays as it is. */
  fetchCosts(): Observable<ShippingMethodNeedInfo> {
    // only costs with the same discount can be compared
    return this.fetchMethods(this.shownRebateId).pipe(
      // a response without amounts counts as empty
      map((response) => (response?.totalPrice ? response : undefined)),
      this.toasts.rejectEmptyWithToast(),
      map((response) => this.toNeedInfo(response)),
    );
  }

  /**
   * Whether the shop has the addresses that the screen shows. Others may have been chosen elsewhere, or kept silently, and the
   * same ones may have been edited.
   */
  areAddressesUnchanged(): Observable<boolean> {
    const { address: shownAddress, billAddress: shownBillAddress } = this;
    return this.rest.checkCart(shownAddress?.id, shownBillAddress?.id).pipe(
      this.toasts.rejectEmptyWithToast(),
      map(
        ({ address, billAddress }) =>
          shownParts(address) === shownParts(shownAddress) && shownParts(billAddress) === shownParts(shownBillAddress),
      ),
    );
  }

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

  /** Whether these lines have left the cart, as they do with an order; nothing when that can't be told. */
  haveLeftCart(zvCkCartIds: number[]): Observable<boolean | undefined> {
    return this.rest.loadCheckoutItems({ page: 1, selectedPage: 1, ...this.orderParams, zvCkCartIds }).pipe(
      map(({ zvPageData, unAvailableList }) => {
        if (zvPageData?.datas?.length) return false;
        return unAvailableList?.length ? undefined : true;
      }),
    );
  }

  /** What is on the screen stays until the answers are there, and can't be ordered meanwhile. */
  load(why: LoadReason): void {
    this.loadStartedAt = Date.now();
    // amounts of another currency
    if (why === 'session-changed') this.invalidateCosts();
    this.methods.cancel();
    // what has not come yet is missed, whoever asks, and can't be asked for before the check has come
    if (!this.methods.value) this.methods.error = undefined;
    this.why = this.methods.value ? why : 'replace';
    this.check.load(this.why);
  }

  /** How the goods get to the address, and what that costs. */
  loadCosts(why: LoadReason): void {
    this.items.load(why);
    this.methods.load(why);
  }

  /** What was reckoned for another state of the order no longer counts, even if it comes late. */
  invalidateCosts(): void {
    this.choice.needInfo = undefined;
    this.methods.clear();
  }

  /** A discount that belongs to another address. */
  resetRebate(): void {
    this.rebateId = null;
    this.hasFreightTips = false;
  }

  private onCheckSuccess(response: CheckCartResult): void {
    if (response.res.state !== ResponseState.Success) return this.refused$.next(response);
    const isOtherAddress = response.address?.id !== this.address?.id;
    if (isOtherAddress) this.invalidateCosts();
    this.address = response.address ?? undefined;
    this.billAddress = response.billAddress ?? undefined;
    this.loadCosts(isOtherAddress ? 'replace' : this.why);
  }

  /** An answer that the app doesn't know is as good as none. */
  showError(): void {
    this.check.error = emptyResponseError();
  }

  private onMethodsLoaded(response: ShippingMethodListResult): void {
    this.shownRebateId = this.rebateId;
    this.amounts = response.totalPrice;
    const need = this.toNeedInfo(response);
    this.choice.applyNeedInfo(need);
    if (this.loadStartedAt && isNative()) reportLoadTime(PageType.CheckOutPage, Date.now() - this.loadStartedAt);
    this.loadStartedAt = undefined;
    if (this.rebateId) return;
    this.rebateId = response.cheapestRebateId;
    this.loadFreightTips(response, need.shippingMethodList);
  }

  private toNeedInfo(response: ShippingMethodListResult): ShippingMethodNeedInfo {
    const { totalPrice, otherClue, usaTariffSetting, taxSetting, vipRatingId, vipRebate } = response;
    const { allKindsOfId, under140TipIds } = this.check.value!;
    const togetherFreight = !!otherClue?.togetherFreight;
    const productAmount = (togetherFreight ? totalPrice.productUsd : totalPrice.zvProductUsd) ?? 0;
    const { currency } = this.session;
    return {
      address: this.address!,
      currency,
      shippingMethodList: response.zvShippingMethod?.map(withDefaults) ?? [],
      invoice: response.zvInvoice ?? {},
      gstStatus: !!otherClue?.gstStatus,
      taxSetting,
      allKindsOfId: new AllKindsOfId(allKindsOfId),
      under140TipIds: under140TipIds ?? [],
      totalPrice,
      minFreightRebateMap: response.minFreightRebateMap ?? {},
      vipRebate,
      vipRatingId,
      productAmount,
      productAmountRate: MoneyUtils.getMoneyOfCurrencyNoSingle(currency, productAmount),
      togetherFreight,
      usaTariffSetting,
      hasLimitProduct: response.limitProduct ?? 0,
    };
  }

  private loadFreightTips({ totalPrice, ...response }: ShippingMethodListResult, methods: ShippingMethod[]): void {
    const available = methods.filter(({ status }) => !status.embargo);
    if (!available.length) return;
    const ids = available.map(({ deliveryId }) => `${deliveryId},`).join('');
    const { noVolumeProductAmount } = totalPrice;
    this.rest.freightRebateInfo(noVolumeProductAmount, ids, response.cheapestRebateId, response.totalBatch).subscribe({
      next: (tips) => (this.hasFreightTips = tips?.state === 0 && !!tips.data?.length),
      error: () => undefined,
    });
  }
}
