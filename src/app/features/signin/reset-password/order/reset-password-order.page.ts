import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { ResponseState } from '../../../../core/response-state';
import { CustomerRest } from '../../../../core/rest/customer-rest';
import { createSamePageCheck } from '../../../../core/util/same-page-check';
import { FieldComponent } from '../../../../shared/form/field.component';
import { FormPage } from '../../../../shared/form/form-page';
import { PAGE_IMPORTS } from '../../../../shared/page-imports';

/** Form for customers who get no mail: order data prove that the account is theirs. */
@Component({
  selector: 'app-reset-password-order',
  imports: [...PAGE_IMPORTS, FieldComponent],
  templateUrl: './reset-password-order.page.html',
  styleUrl: './reset-password-order.page.css',
})
export class ResetPasswordOrderPage extends FormPage {
  readonly email = inject(ActivatedRoute).snapshot.queryParamMap.get('email') ?? '';
  /** Orders up to this year are not accepted as proof. */
  private readonly lastInvalidYear = new Date().getFullYear() - 2;
  repwdOrderId = '';
  repwdPhone = '';
  repwdAddr = '';

  private readonly customerRest = inject(CustomerRest);

  get afterYear(): string {
    return 'Please enter any order number after {0}.'.zvtranslate(this.lastInvalidYear);
  }

  /** Opens the form for a new password if the order data are right, otherwise shows an error. */
  toSetPwd(): void {
    const [orderNo, phone, street] = [this.repwdOrderId, this.repwdPhone, this.repwdAddr].map((text) => text.trim());
    const isValid = this.validate([
      ['orderNo', !orderNo, this.afterYear],
      ['phone', !phone && !street, "Please enter the receiver's phone number for the above order."],
    ]);
    if (!isValid) return;
    const request = this.customerRest.doResetPwdByOrderInfo(this.email.trim(), orderNo, phone, street);
    const isSamePage = createSamePageCheck();
    this.send(request, (response) => {
      if (!isSamePage()) return;
      if (response?.state === ResponseState.Success && response.message) this.openPasswordForm(response.message);
      else this.showError('orderNo', REFUSED);
    });
  }

  private openPasswordForm(requestId: string): void {
    const options = { queryParams: { requestId }, replaceUrl: true };
    void this.navCtrl.navigateForward('/reset-password/order-submit', options);
  }
}

const REFUSED = 'Please make sure both your order number and order info are correct.';

/** Routes of the page. */
export const ResetPasswordOrderPageModule: Routes = [{ path: '', component: ResetPasswordOrderPage }];
