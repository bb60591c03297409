import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { last, tap } from 'rxjs';
import { getCouponError } from '../../../core/coupon-error';
import { CouponRest } from '../../../core/rest/coupon-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { ifConfirmed, Mutation } from '../../../shared/mutation';
import { ownsCoupon } from '../shared/owns-coupon';

/** Where a customer types the code of a coupon, to get it. */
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
  /** US dollars of goods, when the coupon should serve them: some are only given to whoever buys enough. */
  @Input() zvProductAmount?: number;
  @Input() selectedProductAmount?: number;
  /** Says that the entry stands in the customer's wallet, and how close to its edge. Both places draw it alike. */
  @Input() myAccount: unknown = false;
  @Input() noPadding: unknown = false;
  /** The shop has heard of this code: the customer's coupons may be others now. */
  @Output() readonly addCoupon = new EventEmitter<string>();

  /** For whoever looks for the messages where coupons are claimed. */
  static readonly getCouponError = getCouponError;

  /** For a page that keeps what was typed while the customer signs in again. */
  @Input() couponCode = '';
  @Output() readonly couponCodeChange = new EventEmitter<string>();
  readonly adding = new Mutation();

  private readonly couponRest = inject(CouponRest);

  hasMyAccount(): boolean {
    return this.myAccount !== false;
  }

  onAddCoupon(): void {
    // the same code may serve by now
    this.errors.clear();
    const { customerId, currencyId } = this.clientInfo;
    const { couponCode, zvProductAmount, selectedProductAmount } = this;
    const claim = { customerId, currencyId, couponCode, zvProductAmount, selectedProductAmount };
    const asked = () => this.addCoupon.emit(couponCode);
    const done = () => {
      void this.toasts.show('Added successfully!');
      asked();
    };
    this.adding.run(this.couponRest.bandingCoupon(claim), {
      onSuccess: done,
      onRefused: (answer) => {
        this.showError('coupon-code', getCouponError(answer));
        asked();
      },
      // who shows coupons looks again in any case
      onUnknownOutcome: () =>
        ifConfirmed(ownsCoupon(this.couponRest, couponCode), done).pipe(
          last(),
          tap((found) => found || asked()),
        ),
    });
  }
}
