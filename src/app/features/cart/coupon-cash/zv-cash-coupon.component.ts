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

const codesOf = (options: CouponOption[]) =>
  options.filter(({ checked }) => checked).map(({ couponCode }) => couponCode);

/** What the customer said of coupons and cash balance; what is absent is left to the shop. */
export type RewardsChoice = Pick<ClientInfo, 'ckCouponCode' | 'isUseCash'>;

/**
 * Coupons, gift cards and the cash balance: what of them pays along. For customers only. The cart, the checkout and the
 * payment page show it and reckon with what it tells them.
 *
 * What the customer chose stands, whatever the shop answers later: `choice` belongs to the host, which begins with its
 * `isUseCash ?? true`. The cart and the checkout share the session's, which nobody else writes before the order is placed.
 */
@Component({
  selector: 'zv-cash-coupon',
  imports: [AddCouponPage, AppSharedModule, CouponOptionComponent],
  templateUrl: './zv-cash-coupon.component.html',
  styleUrl: './zv-cash-coupon.component.css',
  // the dictionary's sentences bring elements of their own
  encapsulation: ViewEncapsulation.None,
  host: { class: 'zv-part', '[class.in-cart]': 'isCart', '[hidden]': '!isShowCoupon && !hasCash' },
})
export class ZvCashCouponPage extends BasePage implements OnChanges {
  /** What the shop says of the cart or the order. When it says so anew, coupons may have come, or be used or over. */
  @Input() answer?: unknown;
  @Input() isUseCash = true;
  /** The payment page pays for an order that may be an old one: what is chosen there is not meant for the cart. */
  @Input() choice: RewardsChoice = this.clientInfo;
  /** What the shop owes the customer, in the customer's currency. */
  @Input() balance = 0;
  /** Goods of the main catalogue and of the second one, in US dollars. Another amount may allow other coupons. */
  @Input() zvProductAmount = 0;
  @Input() selectedProductAmount = 0;
  /** For the checkout: what coupons may pay, in the customer's currency. Elsewhere they pay the goods only. */
  @Input() needAmount = 0;
  /** For the payment page: the order. It takes a single coupon or gift card. */
  @Input() orderId?: number | string;
  @Input() isCart = false;
  @Input() isCheckout = false;
  @Input() isPayment = false;
  @Input() isFilterAllCoupon?: boolean;
  /** False leaves only the cash balance. */
  @Input() isShowCoupon = true;

  /** Whether the cash balance pays along from now on. */
  @Output() readonly editCash = new EventEmitter<boolean>();
  /** The ticked coupons, once they are known and after each change. */
  @Output() readonly selectCoupon = new EventEmitter<CouponSelection>();

  readonly options = new RecordLoader<CouponOptions>(
    () => this.ask(),
    ({ couponOptions }) => this.arrived(couponOptions ?? []),
  );
  coupons: CouponOption[] = [];
  /** In sight without the full list: those that were ticked, also when their tick has gone since. */
  listed: CouponOption[] = [];
  checkedCouponNums = 0;
  checkedCouponTotalAmount = 0;
  /** In the cart all but the sum is folded at first. */
  isOpen = false;

  private readonly couponRest = inject(CouponRest);
  private typedCode?: string;
  /** The coupons pay for everything, so the cash balance was switched off. */
  private isCashSpared = false;

  constructor() {
    super();
    this.onSessionChange(() => this.load('session-changed'));
  }

  /** The coupons fit the amounts. */
  get loadComplete(): boolean {
    return !!this.options.value && !this.options.loading && !this.options.error;
  }

  get isUnfolded(): boolean {
    return !this.isCart || this.isOpen || (!!this.options.error && !this.coupons.length);
  }

  get hasCash(): boolean {
    return this.balance > 0;
  }

  /** Once coupons pay for everything, there is nothing left for the cash balance. */
  get canSwitchCash(): boolean {
    return this.isPayment || this.checkedCouponTotalAmount < this.payable;
  }

  /** The first ticked coupon has the scope that allows no other. */
  get showAllTip(): boolean {
    return !this.isCheckout && this.coupons.find(({ checked }) => checked)?.platformType === 'ALL';
  }

  ngOnChanges({ answer, zvProductAmount, selectedProductAmount }: SimpleChanges): void {
    if (zvProductAmount || selectedProductAmount) this.load('invalidated');
    else if (answer) this.load('refresh');
  }

  load(why: LoadReason): void {
    if (this.isShowCoupon) this.options.load(why);
  }

  addCoupon(typedCode: string): void {
    this.typedCode = typedCode;
    this.load('invalidated');
  }

  toggleCoupon(option: CouponOption): void {
    toggleCoupon(this.coupons, option, this.isPayment);
    this.choice.ckCouponCode = codesOf(this.coupons);
    this.report();
  }

  async moreCoupons(): Promise<void> {
    const shown = this.coupons;
    const before = codesOf(shown);
    await chooseCoupons(this.modalCtrl, shown, this.isPayment);
    // who only looked has chosen nothing
    if (String(codesOf(shown)) === String(before)) return;
    this.choice.ckCouponCode = codesOf(shown);
    // the shop may have answered anew meanwhile
    selectInitialCoupons(this.coupons, codesOf(shown), this.isPayment);
    this.list();
    this.report();
  }

  onCash(): void {
    if (!this.canSwitchCash) return;
    this.choice.isUseCash = !this.isUseCash;
    this.useCash(!this.isUseCash);
  }

  /** What coupons may pay, in the customer's currency. */
  private get payable(): number {
    if (this.isCheckout) return this.needAmount;
    const { rate } = this.clientInfo.currency;
    return new Big(this.zvProductAmount).plus(this.selectedProductAmount).times(rate).toNumber();
  }

  private ask() {
    const { customerId, currencyId } = this.clientInfo;
    const { orderId, zvProductAmount, selectedProductAmount, isFilterAllCoupon } = this;
    const order = { orderId, zvProductAmount, selectedProductAmount, isFilterAllCoupon };
    return this.couponRest.getNewPlatformCoupons({ customerId, currencyId, ...order });
  }

  private arrived(options: CouponOption[]): void {
    selectInitialCoupons(options, this.choice.ckCouponCode, this.isPayment);
    this.coupons = options;
    this.list();
    const typed = options.find(({ couponCode }) => couponCode.toUpperCase() === this.typedCode?.trim().toUpperCase());
    this.typedCode = undefined;
    // it is in sight also when it can't be used yet: its terms say why
    if (typed && !typed.checked) this.listed.push(typed);
    if (typed && increasesDiscount(options, typed, this.isPayment)) this.toggleCoupon(typed);
    else this.report();
  }

  private list(): void {
    this.listed = this.coupons.filter(({ checked }) => checked);
  }

  private report(): void {
    const data = this.coupons.filter(({ checked }) => checked);
    this.checkedCouponNums = data.length;
    this.checkedCouponTotalAmount = selectedCouponsValue(this.coupons);
    this.spareCash(this.checkedCouponTotalAmount > this.payable);
    this.selectCoupon.emit({ res: true, data });
  }

  /** Cash that coupons don't make needless pays along, if the customer didn't say otherwise, here or on another page. */
  private spareCash(isSpared: boolean): void {
    if (isSpared && this.isCashSpared) return;
    this.isCashSpared = isSpared;
    this.useCash(!isSpared && (this.choice.isUseCash ?? true));
  }

  private useCash(isUsed: boolean): void {
    if (isUsed === this.isUseCash) return;
    this.isUseCash = isUsed;
    this.editCash.emit(isUsed);
  }
}
