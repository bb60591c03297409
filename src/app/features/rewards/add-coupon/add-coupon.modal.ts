import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { getCouponError } from '../../../core/coupon-error';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { Mutation } from '../../../shared/mutation';

/** Form to add a coupon by its code. */
@Component({
  selector: 'page-add-coupon',
  imports: [AppSharedModule, FieldComponent],
  template: `
    <form (submit)="onAddCoupon()">
      <zv-field
        name="coupon-code"
        kind="code"
        placeholder="Input your new coupon code"
        enterKey="send"
        [value]="couponCode"
        (valueChange)="couponCodeChange.emit((couponCode = $event))"
      />
      <button class="zv-btn" [attr.aria-label]="'Add' | zvtranslate" [disabled]="adding.isPending">
        <zv-icon name="add" />
      </button>
    </form>
  `,
  styleUrl: './add-coupon.modal.css',
})
export class AddCouponPage extends FormPage {
  /**
   * Value of the goods from the main storefront, in US dollars, if the coupon is for an order. Some coupons require a
   * minimum.
   */
  @Input() zvProductAmount?: number;
  /** Value of the goods from the second storefront, in US dollars. */
  @Input() selectedProductAmount?: number;
  /** Has no effect. */
  @Input() myAccount: unknown = false;
  /** Has no effect. */
  @Input() noPadding: unknown = false;
  /** Emits the code after each attempt that may have reached the server. The parent must then reload the coupons. */
  @Output() readonly addCoupon = new EventEmitter<string>();

  /** Fixed interface, not used by the app. */
  static readonly getCouponError = getCouponError;

  /** The entered code. Bind it to keep the code while the customer signs in again. */
  @Input() couponCode = '';
  @Output() readonly couponCodeChange = new EventEmitter<string>();
  readonly adding = new Mutation();

  private readonly couponRest = inject(CouponRest);

  hasMyAccount(): boolean {
    return this.myAccount !== false;
  }

  /** Adds the coupon with the entered code, shows the result, and emits the code, even a refused one. */
  onAddCoupon(): void {
    this.errors.clear();
    const { customerId, currencyId } = this.clientInfo;
    const { couponCode, zvProductAmount, selectedProductAmount } = this;
    const request = { customerId, currencyId, couponCode, zvProductAmount, selectedProductAmount };
    const emitCode = () => this.addCoupon.emit(couponCode);
    this.adding.run(this.couponRest.bandingCoupon(request), {
      onSuccess: () => {
        void this.toasts.show('Added successfully!');
        emitCode();
      },
      onRefused: (response) => {
        this.showError('coupon-code', getCouponError(response));
        emitCode();
      },
      onUnknownOutcome: emitCode,
    });
  }
}
