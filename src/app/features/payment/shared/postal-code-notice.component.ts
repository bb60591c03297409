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
import { ifServerConfirms, wasNotRefused } from '../../../shared/mutation';
import { PaymentDetails } from '../payment-details.service';

const MISMATCH_TEXT =
  'Your address and postal code do not match, we will arrange for dedicated customer service to correct the postal code for you';

/** Codes of the dialogs for the server's log. */
const [NO_DIALOG, SUGGESTION_DIALOG, NOTICE_DIALOG] = [0, 1, 2];

/** Checks only the characters and the length. */
export const isPostalCode = (text: string): boolean => /^[A-Za-z\d\s-]{1,10}$/.test(text) && !!text.trim();

/** Dialogs for orders that PayPal refuses because the postal code doesn't belong to the town. */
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

  private readonly details = inject(PaymentDetails);
  private readonly rest = inject(PaymentRest);
  private readonly checkOutRest = inject(CheckOutRest);
  private modal?: HTMLIonModalElement;

  get address(): Partial<PaymentAddress> {
    return this.details.info.address ?? {};
  }

  /**
   * Called when PayPal has refused `originalZip`, the postal code of the order. Asks the server for the right code and
   * suggests that to the customer, or says that customer service will correct the code. If the check fails, shows an error.
   */
  noticeBack({ originalZip }: { originalZip?: string }): void {
    if (!originalZip) return this.showNotice();
    const isSamePage = createSamePageCheck();
    const { countryId = 0, state = '', city = '', zip = '' } = this.address;
    this.checkOutRest.checkZipCode(countryId, state, city, zip, this.details.orderId).subscribe({
      next: (response) => {
        if (!isSamePage()) return;
        const isMismatch = response?.state === ResponseState.ZipCodeMismatch;
        if (isMismatch && response.data) return void this.showSuggestion(String(response.data));
        if (isMismatch || response?.state === ResponseState.Success) return this.showNotice();
        void this.toasts.show('System error!');
        this.logDialog(NO_DIALOG);
      },
      error: () => undefined,
    });
  }

  /** Says that customer service will correct the postal code. Reports the dialog to the server. */
  private showNotice(): void {
    this.logDialog(NOTICE_DIALOG);
    const buttons = [
      { text: 'Keep Waiting'.zvtranslate(), cssClass: 'cancel-btn', handler: () => undefined },
      { text: 'Change Payment Method'.zvtranslate(), cssClass: 'confirm-btn', handler: () => undefined },
    ];
    void openGlobalModal(this.modalCtrl, {
      title: 'Notice'.zvtranslate(),
      content: MISMATCH_TEXT.zvtranslate(),
      buttons,
    });
  }

  /** Lets the customer change and save the suggested postal code in a dialog. Reports the dialog to the server. */
  private async showSuggestion(postalCode: string): Promise<void> {
    this.logDialog(SUGGESTION_DIALOG);
    this.postalCode = postalCode;
    const saveButton = {
      text: 'Confirm and save'.zvtranslate(),
      cssClass: 'confirm-btn',
      handler: () => this.saveCode(),
    };
    const props = { title: 'Notice'.zvtranslate(), template: this.suggestion, buttons: [saveButton] };
    this.modal = await openGlobalModal(this.modalCtrl, props);
  }

  /**
   * Saves the typed code, closes the dialog and reloads the order. If the code is invalid, only shows an error. Returns
   * false, so that the tap itself doesn't close the dialog.
   */
  private saveCode(): false {
    const errorText = 'Please enter Latin letters/numbers/spaces/hyphens only, and it must be less than 10 characters.';
    if (!this.validate([['postalCode', !isPostalCode(this.postalCode), errorText]])) return false;
    const postalCode = this.postalCode;
    this.sending.run(this.rest.updateOrderShippingAddress(this.details.orderId, postalCode), {
      isSuccess: wasNotRefused,
      onSuccess: () => this.onSaved(),
      onUnknownOutcome: () =>
        ifServerConfirms(this.details.fetchInfo().pipe(map((info) => info?.address?.zip === postalCode)), () =>
          this.onSaved(),
        ),
    });
    return false;
  }

  private onSaved(): void {
    void this.modal?.dismiss();
    this.details.load('invalidated');
  }

  private logDialog(noticeType: number): void {
    sendReport(this.rest.addPaypalAddrsssErrorLog(this.details.orderId, noticeType));
  }
}
