import { inject, Injectable } from '@angular/core';
import { MoneyUtils } from '../../core/money/money-utils';
import { CouponOption, CouponOptions } from '../../core/records/coupon';
import { ClientInfo } from '../../core/session/client-info';
import { RecordLoader } from '../../shared/record-loader';
import { CartContent } from './cart-content.service';
import { leftToPay } from './rules/totals';

/** The amount left to pay for the selected lines, in the customer's currency, and the credits that reduce it. */
@Injectable()
export class CartAmountDue {
  checkedCoupons: CouponOption[] = [];
  /** Loads the coupons of a signed-in customer. Undefined until their selector is rendered. */
  couponLoader?: Pick<RecordLoader<CouponOptions>, 'loading' | 'finished'>;
  private readonly session = ClientInfo.instance;
  isUseCash = this.session.isUseCash ?? true;

  private readonly content = inject(CartContent);

  /** Deselects all coupons, and takes from the session whether to use the cash balance. */
  reset(): void {
    this.checkedCoupons = [];
    this.isUseCash = this.session.isUseCash ?? true;
  }

  /** Cash balance, in the customer's currency. */
  get balance(): number {
    return MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(this.session.currency, this.content.info?.balance);
  }

  get amount(): number {
    const credits = { coupons: this.checkedCoupons, cash: this.isUseCash ? this.balance : 0 };
    return leftToPay(this.content.statistic?.needPayPrice ?? 0, credits, this.session.currency);
  }
}
