import { inject, Injectable } from '@angular/core';
import { ModalController } from '../../../core/overlay-controllers';
import { OrderSummary } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { OrderRest } from '../../../core/rest/order-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { settings } from '../../../core/settings';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { Downloads } from '../shared/downloads.service';

/** `final` is the invoice about the paid amount. */
export type InvoiceKind = 'customs' | 'final';

const FORMATS = {
  excel: { type: 1, extension: '.xls', mime: 'application/vnd.ms-excel' },
  pdf: { type: 2, extension: '.pdf', mime: 'application/pdf' },
};
type Format = keyof typeof FORMATS;

@Injectable()
export class Invoices {
  private readonly modals = inject(ModalController);
  private readonly orderRest = inject(OrderRest);
  private readonly downloads = inject(Downloads);

  /** Lets the customer select a format, and downloads the invoice. If it isn't available yet, explains that instead. */
  downloadInvoice(order: OrderSummary, kind: InvoiceKind, listFilter: OrderStatus): void {
    // if an order gets a final invoice, both invoices are only available once it is finished
    void (listFilter === OrderStatus.Sent && order.showInvoice
      ? this.explainUnavailable()
      : this.chooseFormatAndDownload(order, kind));
  }

  /** Opens a dialog with buttons that download the invoice as an Excel or PDF file. */
  private chooseFormatAndDownload(order: OrderSummary, kind: InvoiceKind): Promise<unknown> {
    const button = (text: string, format: Format) => ({
      text: text.zvtranslate(),
      cssClass: `confirm-btn ${format}`,
      handler: () => this.download(order, kind, format),
    });
    return openGlobalModal(this.modals, {
      title: 'Download Items Info'.zvtranslate(),
      content: 'Please select the file format to download'.zvtranslate(),
      buttons: [button('Save as Excel', 'excel'), button('Save as PDF', 'pdf')],
    });
  }

  /** Downloads the invoice, and opens the share sheet. */
  private download({ orderId, combineFlag: shippingGroupId }: OrderSummary, kind: InvoiceKind, format: Format): void {
    const { type, extension, mime } = FORMATS[format];
    const isForCustoms = kind === 'customs';
    this.downloads.start({
      key: `${kind} ${orderId} ${format}`,
      urlRequest: isForCustoms
        ? this.orderRest.getCustomInvoiceUrl(orderId, type)
        : this.orderRest.getRealInvoiceUrl(orderId, shippingGroupId ?? undefined, type),
      toFileName: () => `${isForCustoms ? 'CustomInvoice_' : 'Invoice_'}${orderId}${extension}`,
      mimeType: mime,
      notFoundText: 'Invoice not found!',
    });
  }

  /** Explains that the invoice comes once the order is finished, with a link to e-mail customer service. */
  private explainUnavailable(): Promise<unknown> {
    const email = settings.contact.email;
    const link = `<span class="email-link more-details">${email}</span>`;
    const content =
      ClientInfo.instance.lang === 'jp'
        ? `領収書のダウンロードは、ご注文が「完了」と確認された後にご利用いただけます。特別なご要望がある場合は、${link} までカスタマーサービスへご連絡ください。`
        : `${'Invoice download is available only after the order is confirmed as completed by the customer. For any special requests, please contact customer service at '.zvtranslate()}${link}.`;
    return openGlobalModal(this.modals, {
      title: 'Custom Invoice'.zvtranslate(),
      content,
      actions: [{ selector: '.email-link', callback: () => BrowserOpener.open(`mailto:${email}`) }],
    });
  }
}
