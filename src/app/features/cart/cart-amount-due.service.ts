import { inject, Injectable } from '@angular/core';
import { MoneyUtils } from '../../core/money/money-utils';
import { CouponOption } from '../../core/records/coupon';
import { ClientInfo } from '../../core/session/client-info';
import { CartContent } from './cart-content.service';
import { leftToPay } from './rules/totals';

/** What there is left to pay, in the customer's currency, and what pays along. */
@Injectable()
export class CartAmountDue {
  checkedCoupons: CouponOption[] = [];
  private readonly session = ClientInfo.instance;
  /** The cash balance pays along. */
  isUseCash = this.session.isUseCash ?? true;

  private readonly content = inject(CartContent);

  /** For another customer. */
  reset(): void {
    this.checkedCoupons = [];
    this.isUseCash = this.session.isUseCash ?? true;
  }

  get balance(): number {
    return MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(this.session.currency, this.content.info?.balance);
  }

  get amount(): number {
    const payments = { coupons: this.checkedCoupons, cash: this.isUseCash ? this.balance : 0 };
    return leftToPay(this.content.statistic?.needPayPrice ?? 0, payments, this.session.currency);
  }
}
