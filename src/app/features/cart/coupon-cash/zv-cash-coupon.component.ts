import {
  Component,
  EventEmitter,
  inject,
  Input,
  OnChanges,
  Output,
  SimpleChanges,
  ViewEncapsulation,
} from '@angular/core';
import Big from 'big.js';
import { CouponOption, CouponOptions, CouponSelection } from '../../../core/records/coupon';
import { CouponRest } from '../../../core/rest/coupon-rest';
import type { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';
import { AddCouponPage } from '../../rewards/add-coupon/add-coupon.modal';
import { chooseCoupons } from '../../rewards/more-coupons/more-coupons.modal';
import { CouponOptionComponent } from '../../rewards/shared/coupon-option.component';
import {
  increasesDiscount,
  selectedCouponsValue,
  selectInitialCoupons,
  toggleCoupon,
} from '../../rewards/shared/coupon-selection';

const selectedCodes = (options: CouponOption[]) =>
  options.filter(({ checked }) => checked).map(({ couponCode }) => couponCode);

/** Fields are undefined until the customer has chosen something. */
export type RewardsChoice = Pick<ClientInfo, 'ckCouponCode' | 'isUseCash'>;

/**
 * Lets signed-in customers choose their credits: coupons, gift cards and the cash balance. The initial value of `isUseCash`
 * must be `choice.isUseCash ?? true`.
 */
@Component({
  selector: 'zv-cash-coupon',
  imports: [AddCouponPage, AppSharedModule, CouponOptionComponent],
  templateUrl: './zv-cash-coupon.component.html',
  styleUrl: './zv-cash-coupon.component.css',
  // translated texts contain elements that need these styles
  encapsulation: ViewEncapsulation.None,
  host: { class: 'zv-part', '[class.in-cart]': 'isCart', '[hidden]': '!isShowCoupon && !hasCash' },
})
export class ZvCashCouponPage extends BasePage implements OnChanges {
  /** Response with the cart or the order. A new response reloads the coupons, which may have changed or expired. */
  @Input() answer?: unknown;
  @Input() isUseCash = true;
  /**
   * Stores the choice for the next load. The cart and the checkout share it in the session. The payment page sets its own
   * object, because its choice must not affect the cart.
   */
  @Input() choice: RewardsChoice = this.clientInfo;
  /** Cash balance, in the customer's currency. */
  @Input() balance = 0;
  /** Value of the goods from the main storefront, in US dollars. Coupons may require a minimum. */
  @Input() zvProductAmount = 0;
  /** Value of the goods from the second storefront, in US dollars. */
  @Input() selectedProductAmount = 0;
  /** Only for the checkout: the most that coupons can pay, in the customer's currency. */
  @Input() needAmount = 0;
  /** Only for the payment page: id of the order. */
  @Input() orderId?: number | string;
  @Input() isCart = false;
  @Input() isCheckout = false;
  /** On the payment page, an order takes only one coupon or gift card. */
  @Input() isPayment = false;
  /** Parameter of the coupon request. */
  @Input() isFilterAllCoupon?: boolean;
  /** Whether to show the coupons, not only the cash balance. */
  @Input() isShowCoupon = true;

  /** Emits whether the cash balance is used. */
  @Output() readonly editCash = new EventEmitter<boolean>();
  /** Emits the selected coupons when they are loaded and after each change. */
  @Output() readonly selectCoupon = new EventEmitter<CouponSelection>();

  readonly options = new RecordLoader<CouponOptions>(
    () => this.requestCoupons(),
    ({ couponOptions }) => this.onLoaded(couponOptions ?? []),
  );
  coupons: CouponOption[] = [];
  /** The shown coupons: those selected at the last load or in the full list, and a newly added one. */
  shownCoupons: CouponOption[] = [];
  checkedCouponNums = 0;
  checkedCouponTotalAmount = 0;
  /** Whether the coupons are unfolded. Only the cart folds them. */
  isOpen = false;

  private readonly couponRest = inject(CouponRest);
  private addedCode?: string;
  /** Whether the cash balance was switched off because the coupons exceed `maxCouponAmount`. */
  private isCashNotNeeded = false;

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
  }

  get loadComplete(): boolean {
    return !!this.options.value && !this.options.loading && !this.options.error;
  }

  get isUnfolded(): boolean {
    return !this.isCart || this.isOpen || (!!this.options.error && !this.coupons.length);
  }

  get hasCash(): boolean {
    return this.balance > 0;
  }

  /** In the cart and the checkout, the cash balance can't be switched if the coupons pay for everything. */
  get canSwitchCash(): boolean {
    return this.isPayment || this.checkedCouponTotalAmount < this.maxCouponAmount;
  }

  /** Whether the selected coupon allows no other coupon beside it. */
  get showAllTip(): boolean {
    return !this.isCheckout && this.coupons.find(({ checked }) => checked)?.platformType === 'ALL';
  }

  /** Reloads the coupons if `answer` or the value of the goods has changed. */
  ngOnChanges({ answer, zvProductAmount, selectedProductAmount }: SimpleChanges<ZvCashCouponPage>): void {
    if (zvProductAmount || selectedProductAmount) void this.load('invalidated');
    else if (answer) void this.load('refresh');
  }

  /** Loads the coupons, unless only the cash balance is shown. If that fails, removes those that may no longer apply. */
  async load(reason: LoadReason): Promise<void> {
    if (!this.isShowCoupon) return;
    this.options.load(reason);
    await this.options.finished;
    if (!this.options.error) return;
    this.coupons = this.shownCoupons = [];
    this.emitSelection();
  }

  /** Reloads the coupons after one was added, and selects it if that increases the discount. */
  addCoupon(addedCode: string): void {
    this.addedCode = addedCode;
    void this.load('invalidated');
  }

  /** Selects or deselects a coupon, which may deselect others. Emits the selection, and keeps it for the next load. */
  toggleCoupon(option: CouponOption): void {
    toggleCoupon(this.coupons, option, this.isPayment);
    this.choice.ckCouponCode = selectedCodes(this.coupons);
    this.emitSelection();
  }

  /** Lets the customer select coupons in the full list. Emits a changed selection, and keeps it for the next load. */
  async moreCoupons(): Promise<void> {
    const editedCoupons = this.coupons;
    const codesBefore = selectedCodes(editedCoupons);
    await chooseCoupons(this.modalCtrl, editedCoupons, this.isPayment);
    if (String(selectedCodes(editedCoupons)) === String(codesBefore)) return;
    this.choice.ckCouponCode = selectedCodes(editedCoupons);
    // the coupons may have been reloaded meanwhile
    selectInitialCoupons(this.coupons, selectedCodes(editedCoupons), this.isPayment);
    this.showSelected();
    this.emitSelection();
  }

  /** If `canSwitchCash`, switches the use of the cash balance on or off, and keeps the choice for the next load. */
  onCash(): void {
    if (!this.canSwitchCash) return;
    this.choice.isUseCash = !this.isUseCash;
    this.setCashUse(!this.isUseCash);
  }

  /** The most that coupons can pay, in the customer's currency. */
  private get maxCouponAmount(): number {
    if (this.isCheckout) return this.needAmount;
    const { rate } = this.clientInfo.currency;
    return new Big(this.zvProductAmount).plus(this.selectedProductAmount).times(rate).toNumber();
  }

  private requestCoupons() {
    const { customerId, currencyId } = this.clientInfo;
    const { orderId, zvProductAmount, selectedProductAmount, isFilterAllCoupon } = this;
    const order = { orderId, zvProductAmount, selectedProductAmount, isFilterAllCoupon };
    return this.couponRest.getNewPlatformCoupons({ customerId, currencyId, ...order });
  }

  /**
   * Selects the loaded coupons that the customer has chosen, or else those that the server proposes, and a newly added one if
   * that increases the discount. Shows only the selected coupons and the added one. Emits the selection.
   */
  private onLoaded(options: CouponOption[]): void {
    for (const option of options) option.couponValue ??= 0;
    selectInitialCoupons(options, this.choice.ckCouponCode, this.isPayment);
    this.coupons = options;
    this.showSelected();
    const addedCode = this.addedCode?.trim().toUpperCase();
    const added = options.find(({ couponCode, facebookCode }) =>
      [couponCode, facebookCode].some((code) => code && code.toUpperCase() === addedCode),
    );
    this.addedCode = undefined;
    // show it even if it can't be used yet, because its conditions explain why
    if (added && !added.checked) this.shownCoupons.push(added);
    if (added && increasesDiscount(options, added, this.isPayment)) this.toggleCoupon(added);
    else this.emitSelection();
  }

  private showSelected(): void {
    this.shownCoupons = this.coupons.filter(({ checked }) => checked);
  }

  /** Emits the selected coupons, and updates their total and whether the cash balance is used. */
  private emitSelection(): void {
    const data = this.coupons.filter(({ checked }) => checked);
    this.checkedCouponNums = data.length;
    this.checkedCouponTotalAmount = selectedCouponsValue(this.coupons);
    this.updateCashUse(this.checkedCouponTotalAmount > this.maxCouponAmount);
    this.selectCoupon.emit({ res: true, data });
  }

  /**
   * Stops using the cash balance when the coupons begin to exceed `maxCouponAmount`. While they don't, restores the
   * customer's choice.
   */
  private updateCashUse(couponsExceedMax: boolean): void {
    if (couponsExceedMax && this.isCashNotNeeded) return;
    this.isCashNotNeeded = couponsExceedMax;
    this.setCashUse(!couponsExceedMax && (this.choice.isUseCash ?? true));
  }

  /** Sets whether the cash balance is used, and emits a change. The customer's stored choice stays. */
  private setCashUse(isUsed: boolean): void {
    if (isUsed === this.isUseCash) return;
    this.isUseCash = isUsed;
    this.editCash.emit(isUsed);
  }
}
