import { Component, inject, TemplateRef, ViewChild } from '@angular/core';
import { map } from 'rxjs';
import { PaymentAddress } from '../../../core/records/payment';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { PaymentRest } from '../../../core/rest/payment-rest';
import { sendReport } from '../../../core/tracking/send-report';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { AppSharedModule } from '../../../shared/app-shared';
import { FieldComponent } from '../../../shared/form/field.component';
import { FormPage } from '../../../shared/form/form-page';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { ifConfirmed, wasNotRefused } from '../../../shared/mutation';
import { PaymentDetails } from '../payment-details.service';

const MISMATCH =
  'Your address and postal code do not match, we will arrange for dedicated customer service to correct the postal code for you';

/** What the shop's log calls the two dialogs. */
const [NONE, SUGGESTION, NOTICE] = [0, 1, 2];

export const isPostalCode = (text: string): boolean => /^[A-Za-z\d\s-]{1,10}$/.test(text) && !!text.trim();

/** PayPal refuses an order whose postal code is not one of its town: the customer corrects it, or the shop does. */
@Component({
  selector: 'app-postal-code-notice',
  imports: [AppSharedModule, FieldComponent],
  template: `
    <ng-template #suggestion>
      <div class="zv-form">
        <p class="zv-tip bad">
          {{
            'Payment Failed: The ZIP/Postal code provided does not match the city or state. We suggest you use the city, state, and ZIP code below.'
              | zvtranslate
          }}
        </p>
        <p>
          {{ 'State/Province:' | zvtranslate }} {{ address.orState }}<br />
          {{ 'City/Town:' | zvtranslate }} {{ address.city }}<br />
          {{ 'Original ZIP/Postal Code' | zvlabel }} {{ address.zip }}
        </p>
        <zv-field
          name="postalCode"
          label="Suggested ZIP/Postal Code"
          enterKey="done"
          autocomplete="postal-code"
          [maxlength]="10"
          [(value)]="postalCode"
        />
      </div>
    </ng-template>
  `,
})
export class PostalCodeNoticeComponent extends FormPage {
  @ViewChild('suggestion', { static: true }) private readonly suggestion!: TemplateRef<unknown>;
  postalCode = '';

  private readonly desk = inject(PaymentDetails);
  private readonly rest = inject(PaymentRest);
  private readonly checkOutRest = inject(CheckOutRest);
  private modal?: HTMLIonModalElement;

  get address(): Partial<PaymentAddress> {
    return this.desk.info.address ?? {};
  }

  noticeBack({ originalZip }: { originalZip?: string }): void {
    if (!originalZip) return this.notice();
    const isHere = createSamePageCheck();
    const { countryId = 0, state = '', city = '', zip = '' } = this.address;
    this.checkOutRest.checkZipCode(countryId, state, city, zip, this.desk.orderId).subscribe({
      next: (answer) => {
        if (!isHere()) return;
        const isMismatch = answer?.state === ResponseState.ZipCodeMismatch;
        if (isMismatch && answer.data) return void this.suggest(String(answer.data));
        if (isMismatch || answer?.state === ResponseState.Success) return this.notice();
        void this.toasts.show('System error!');
        this.log(NONE);
      },
      error: () => undefined,
    });
  }

  private notice(): void {
    this.log(NOTICE);
    const buttons = [
      { text: 'Keep Waiting'.zvtranslate(), cssClass: 'cancel-btn', handler: () => undefined },
      { text: 'Change Payment Method'.zvtranslate(), cssClass: 'confirm-btn', handler: () => undefined },
    ];
    void openGlobalModal(this.modalCtrl, { title: 'Notice'.zvtranslate(), content: MISMATCH.zvtranslate(), buttons });
  }

  private async suggest(code: string): Promise<void> {
    this.log(SUGGESTION);
    this.postalCode = code;
    const save = { text: 'Confirm and save'.zvtranslate(), cssClass: 'confirm-btn', handler: () => this.confirm() };
    const props = { title: 'Notice'.zvtranslate(), template: this.suggestion, buttons: [save] };
    this.modal = await openGlobalModal(this.modalCtrl, props);
  }

  /** The dialog stays until the shop has the code. */
  private confirm(): false {
    const wrong = 'Please enter Latin letters/numbers/spaces/hyphens only, and it must be less than 10 characters.';
    if (!this.validate([['postalCode', !isPostalCode(this.postalCode), wrong]])) return false;
    const code = this.postalCode;
    this.sending.run(this.rest.updateOrderShippingAddress(this.desk.orderId, code), {
      isSuccess: wasNotRefused,
      onSuccess: () => this.saved(),
      onUnknownOutcome: () =>
        ifConfirmed(this.desk.fetchInfo().pipe(map((info) => info?.address?.zip === code)), () => this.saved()),
    });
    return false;
  }

  private saved(): void {
    void this.modal?.dismiss();
    this.desk.load('invalidated');
  }

  private log(noticeType: number): void {
    sendReport(this.rest.addPaypalAddrsssErrorLog(this.desk.orderId, noticeType));
  }
}
