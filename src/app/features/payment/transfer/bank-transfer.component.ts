import { Component, ViewChild } from '@angular/core';
import { translateLabel } from '../../../core/i18n/translate';
import { PaymentType } from '../../../core/records/payment';
import { AppSharedModule } from '../../../shared/app-shared';
import { openDateSheet } from '../../../shared/date-sheet/open-date-sheet';
import { FieldComponent } from '../../../shared/form/field.component';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { OfflinePaymentPanel } from './offline-payment-panel';
import { PayoneerComponent } from './payoneer.component';
import { RECEIPTS_FIELD, ReceiptsComponent } from './receipts.component';

/** The shop's bank account, and the form to report a transfer. */
@Component({
  selector: 'bank-transfer',
  imports: [AppSharedModule, FieldComponent, PayoneerComponent, ReceiptsComponent],
  templateUrl: './bank-transfer.component.html',
  styleUrl: './bank-transfer.component.css',
})
export class BankTransferPage extends OfflinePaymentPanel {
  @ViewChild(ReceiptsComponent) private readonly receipts?: ReceiptsComponent;

  protected readonly method = PaymentType.BANKTRANSFER;
  day?: string;
  SenderName = '';
  SenderNumber = '';
  SenderBank = '';

  /** Whether an order to Russia is paid in roubles. Russian banks report the sender, so the form asks for the sender. */
  get ruBankTransfer(): boolean {
    return !!this.details.info.isRuShipping && this.details.currency.code === 'RUB';
  }

  get dateTitle(): string {
    return this.ruBankTransfer ? 'Transfer Time' : 'Payment Date';
  }

  /** Lets the customer select the date of the transfer. */
  async openDateModal(): Promise<void> {
    const day = await openDateSheet(this.modalCtrl, translateLabel(this.dateTitle), this.day);
    if (!day) return;
    this.day = day;
    this.errors.delete('day');
  }

  /**
   * Validates the form, reports the transfer to the shop, shows a confirmation, and then opens the order. If pictures are
   * still uploading, only shows a toast. For a new order, only opens the completion page.
   */
  toPaymentCompletePage(): void {
    if (this.isNewOrder) return this.openCompletionPage();
    if (!this.initVerify()) return;
    if (this.receipts?.photos.isUploading) return void this.toasts.show('Your pictures are still on their way.');
    const { details, clientInfo } = this;
    const request = this.rest.doBankTransfer(
      clientInfo.customerId,
      details.orderId,
      this.isUseCash,
      details.currency.id,
      details.credits.coupon?.couponCode ?? '',
      details.pageForm,
      this.amount.trim(),
      this.day!,
      this.SenderName,
      this.SenderNumber,
      this.SenderBank,
      this.receipts?.photos.uploaded.map(({ imgName }) => imgName) ?? [],
    );
    void this.reportPayment(request, () => void this.showSuccessModal());
  }

  /** Shows the errors of the form. Returns whether all values are valid. */
  private initVerify(): boolean {
    return this.validate([
      ['amount', this.isAmountWrong, 'Please enter a valid Amount'],
      ['day', !this.day, 'Please enter a valid Date'],
      ['SenderName', this.ruBankTransfer && !this.SenderName.trim(), "Please enter the sender's name in English."],
      [RECEIPTS_FIELD, !this.receipts?.photos.entries.length, 'Please upload payment receipt'],
    ]);
  }

  /** Shows that the transfer was reported. Opens the order when the customer has closed the dialog. */
  private async showSuccessModal(): Promise<void> {
    const content = ['payCompleteMsg.reviewTip1'.zvtranslate(this.details.orderId), 'PayResultMsg'.zvtranslate()];
    const props = { title: 'payCompleteMsg.review'.zvtranslate(), content: content.join('<br><br>') };
    const modal = await openGlobalModal(this.modalCtrl, props);
    await modal.onDidDismiss();
    this.sending.navigate(() => this.toOrderDetail());
  }
}
