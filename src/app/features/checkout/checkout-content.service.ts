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
const whole = (method: ShippingMethod): ShippingMethod => ({
  ...method,
  status: method.status ?? {},
  clue: method.clue ?? {},
});

/** Returns the parts of an address that the screen shows, with its id. The shop may leave out what is empty. */
const partsOf = (address?: CustomerAddress | null): string => {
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
    (answer) => this.checked(answer),
  );
  readonly items = new RecordLoader(
    () => this.rest.loadCheckoutItems({ page: 1, selectedPage: 1, ...this.order }),
    ({ zvPageData }) => {
      if (!zvPageData?.datas?.length) this.refused$.next({ res: { state: ResponseState.BackToCart } });
    },
  );
  readonly methods = new RecordLoader(
    () => this.askForMethods(this.rebateId),
    (answer) => this.arrived(answer),
  );

  private rebateId?: number | null;
  /** The shipping discount with which the shown costs were calculated. */
  private seenRebateId?: number | null;
  /** When the check began, until everything is there. */
  private startTime?: number;
  /** Why the check began: what follows it is asked for the same reason. */
  private why: LoadReason = 'replace';

  private get order() {
    const { customerId, currencyId } = this.session;
    return { customerId, currencyId, zvCkCartIds: this.lineIds };
  }

  /** All that belongs to the order has come, and belongs together. */
  get isComplete(): boolean {
    const { check, items, methods } = this;
    return [check, items, methods].every(({ value, loading, error: failure }) => value && !loading && !failure);
  }

  /** What can still be had of it. */
  get availableIds(): number[] {
    const gone = this.items.value?.unAvailableList?.map(({ id }) => id) ?? [];
    return (this.lineIds ?? []).filter((id) => !gone.includes(id));
  }

  /** Loads what the order would cost now. The screen stays as it is. */
  fetchCosts(): Observable<ShippingMethodNeedInfo> {
    // only costs with the same discount can be compared
    return this.askForMethods(this.seenRebateId).pipe(
      // a response without amounts counts as empty
      map((answer) => (answer?.totalPrice ? answer : undefined)),
      this.toasts.rejectEmptyWithToast(),
      map((answer) => this.needInfo(answer)),
    );
  }

  /**
   * Whether the shop has the addresses that the screen shows. Others may have been chosen elsewhere, or kept silently, and the
   * same ones may have been edited.
   */
  areAddressesUnchanged(): Observable<boolean> {
    const { address: to, billAddress: billTo } = this;
    return this.rest.checkCart(to?.id, billTo?.id).pipe(
      this.toasts.rejectEmptyWithToast(),
      map(({ address, billAddress }) => partsOf(address) === partsOf(to) && partsOf(billAddress) === partsOf(billTo)),
    );
  }

  private askForMethods(rebateId: number | null | undefined): Observable<ShippingMethodListResult> {
    return this.rest.shippingMethodList({
      ...this.order,
      addressId: this.address?.id,
      excludeShippingId: null,
      hasFiscalno: null,
      hasEorino: null,
      rebateId,
    });
  }

  /** Whether these lines have left the cart, as they do with an order; nothing when that can't be told. */
  haveLeftCart(zvCkCartIds: number[]): Observable<boolean | undefined> {
    return this.rest.loadCheckoutItems({ page: 1, selectedPage: 1, ...this.order, zvCkCartIds }).pipe(
      map(({ zvPageData, unAvailableList }) => {
        if (zvPageData?.datas?.length) return false;
        return unAvailableList?.length ? undefined : true;
      }),
    );
  }

  /** What is on the screen stays until the answers are there, and can't be ordered meanwhile. */
  load(why: LoadReason): void {
    this.startTime = Date.now();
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

  private checked(answer: CheckCartResult): void {
    if (answer.res.state !== ResponseState.Success) return this.refused$.next(answer);
    const isMoved = answer.address?.id !== this.address?.id;
    if (isMoved) this.invalidateCosts();
    this.address = answer.address ?? undefined;
    this.billAddress = answer.billAddress ?? undefined;
    this.loadCosts(isMoved ? 'replace' : this.why);
  }

  /** An answer that the app doesn't know is as good as none. */
  showError(): void {
    this.check.error = emptyResponseError();
  }

  private arrived(answer: ShippingMethodListResult): void {
    this.seenRebateId = this.rebateId;
    this.amounts = answer.totalPrice;
    const need = this.needInfo(answer);
    this.choice.applyNeedInfo(need);
    if (this.startTime && isNative()) reportLoadTime(PageType.CheckOutPage, Date.now() - this.startTime);
    this.startTime = undefined;
    if (this.rebateId) return;
    this.rebateId = answer.cheapestRebateId;
    this.loadFreightTips(answer, need.shippingMethodList);
  }

  private needInfo(answer: ShippingMethodListResult): ShippingMethodNeedInfo {
    const { totalPrice, otherClue, usaTariffSetting, taxSetting, vipRatingId, vipRebate } = answer;
    const { allKindsOfId, under140TipIds } = this.check.value!;
    const togetherFreight = !!otherClue?.togetherFreight;
    const productAmount = (togetherFreight ? totalPrice.productUsd : totalPrice.zvProductUsd) ?? 0;
    const { currency } = this.session;
    return {
      address: this.address!,
      currency,
      shippingMethodList: answer.zvShippingMethod?.map(whole) ?? [],
      invoice: answer.zvInvoice ?? {},
      gstStatus: !!otherClue?.gstStatus,
      taxSetting,
      allKindsOfId: new AllKindsOfId(allKindsOfId),
      under140TipIds: under140TipIds ?? [],
      totalPrice,
      minFreightRebateMap: answer.minFreightRebateMap ?? {},
      vipRebate,
      vipRatingId,
      productAmount,
      productAmountRate: MoneyUtils.getMoneyOfCurrencyNoSingle(currency, productAmount),
      togetherFreight,
      usaTariffSetting,
      hasLimitProduct: answer.limitProduct ?? 0,
    };
  }

  private loadFreightTips({ totalPrice, ...answer }: ShippingMethodListResult, methods: ShippingMethod[]): void {
    const possible = methods.filter(({ status }) => !status.embargo);
    if (!possible.length) return;
    const ids = possible.map(({ deliveryId }) => `${deliveryId},`).join('');
    const { noVolumeProductAmount } = totalPrice;
    this.rest.freightRebateInfo(noVolumeProductAmount, ids, answer.cheapestRebateId, answer.totalBatch).subscribe({
      next: (tips) => (this.hasFreightTips = tips?.state === 0 && !!tips.data?.length),
      error: () => undefined,
    });
  }
}
