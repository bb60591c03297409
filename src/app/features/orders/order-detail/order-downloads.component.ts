import { Component, inject, Input } from '@angular/core';
import { OrderDetail } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { OrderRest } from '../../../core/rest/order-rest';
import { AppSharedModule } from '../../../shared/app-shared';
import { Downloads, fileNameOf, ZIP_MIME_TYPE } from '../shared/downloads.service';
import { OrderDialogs } from '../shared/order-dialogs.service';

@Component({
  selector: 'app-order-downloads',
  imports: [AppSharedModule],
  template: `
    @if (canDownloadImages) {
      <button type="button" class="zv-link" [disabled]="downloads.isRunning('images')" (click)="downloadItemImg()">
        {{ 'Download All Images' | zvtranslate }}
      </button>
    }
    @if (order.showDownTestReport) {
      <span>
        <button
          type="button"
          class="zv-link"
          [disabled]="downloads.isRunning('reports')"
          (click)="downloadAllItemTestReport()"
        >
          {{ 'Download All Test Report' | zvtranslate }}
        </button>
        <button
          type="button"
          class="zv-tap"
          [attr.aria-label]="'Help' | zvtranslate"
          (click)="dialogs.explainTestReports()"
        >
          <zv-icon class="s" name="help-circle-outline" />
        </button>
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--zv-5);
      margin-top: calc(-1 * var(--zv-2));
    }
    :host(:empty) {
      display: none;
    }
    span {
      display: flex;
      align-items: center;
    }
    .zv-link {
      min-height: var(--zv-touch);
      font: var(--zv-small);
      font-weight: 600;
      text-align: left;
    }
    .zv-link:disabled {
      opacity: 0.5;
    }
    .zv-tap {
      color: var(--zv-ink-3);
    }
  `,
})
export class OrderDownloadsComponent {
  @Input({ required: true }) order!: OrderDetail;

  readonly downloads = inject(Downloads);
  readonly dialogs = inject(OrderDialogs);
  private readonly orderRest = inject(OrderRest);

  get canDownloadImages(): boolean {
    return [OrderStatus.Sent, OrderStatus.Finished].includes(this.order.status);
  }

  /** Downloads the pictures of all items in one archive, and opens the share sheet. */
  downloadItemImg(): void {
    const { orderId } = this.order;
    this.downloads.start({
      key: 'images',
      packRequest: this.orderRest.compressImages(orderId),
      packErrorText: 'Failed to compress images',
      urlRequest: this.orderRest.getAllItemImageUrl(orderId),
      toFileName: (url) => fileNameOf(url) || `order_${orderId}_images.zip`,
      mimeType: ZIP_MIME_TYPE,
    });
  }

  /** Downloads the test reports of all items in one archive, and opens the share sheet. */
  downloadAllItemTestReport(): void {
    const { orderId } = this.order;
    this.downloads.start({
      key: 'reports',
      packRequest: this.orderRest.compressTestReports(orderId),
      packErrorText: 'Failed to compress test reports',
      urlRequest: this.orderRest.getAllItemTestReport(orderId),
      toFileName: (url) => fileNameOf(url) || `order_${orderId}_test_reports.zip`,
      mimeType: ZIP_MIME_TYPE,
    });
  }
}
