import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ClientInfo } from '../../../core/session/client-info';
import { getCouponError } from '../../../core/coupon-error';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { ToastHelper } from '../../../core/toast-helper';
import { AppSharedModule } from '../../../shared/app-shared';
import { Change } from '../../../shared/change';

/** Where a customer types the code of a coupon, to get it. */
@Component({
  selector: 'page-add-coupon',
  imports: [AppSharedModule, FormsModule],
  template: `
    <form (submit)="onAddCoupon()">
      <label class="zv-field">
        <input
          name="coupon"
          autocomplete="off"
          autocapitalize="off"
          [placeholder]="'Input your new coupon code' | zvtranslate"
          [(ngModel)]="couponCode"
        />
      </label>
      <button class="zv-btn" [attr.aria-label]="'Add' | zvtranslate" [disabled]="adding.busy">
        <zv-icon name="add" />
      </button>
    </form>
  `,
  styleUrl: './add-coupon.page.css',
})
export class AddCouponPage {
  /** US dollars of goods, when the coupon should serve them: some are only given to whoever buys enough. */
  @Input() zvProductAmount?: number;
  @Input() selectedProductAmount?: number;
  /** The customer's coupons may be others now. Names the one that was added. */
  @Output() readonly addCoupon = new EventEmitter<string | undefined>();

  couponCode = '';
  readonly adding = new Change();

  private readonly couponRest = inject(CouponRest);
  private readonly toasts = inject(ToastHelper);

  onAddCoupon(): void {
    const { customerId, currencyId } = ClientInfo.instance;
    const { couponCode, zvProductAmount, selectedProductAmount } = this;
    const claim = { customerId, currencyId, couponCode, zvProductAmount, selectedProductAmount };
    this.adding.run(this.couponRest.bandingCoupon(claim), {
      done: () => {
        void this.toasts.show('Added successfully!');
        this.addCoupon.emit(couponCode);
      },
      refused: (answer) => {
        void this.toasts.show(getCouponError(answer));
        this.addCoupon.emit();
      },
      unclear: () => this.addCoupon.emit(),
    });
  }
}
