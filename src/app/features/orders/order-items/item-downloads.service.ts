import { inject, Injectable } from '@angular/core';
import { OrderRest } from '../../../core/rest/order-rest';
import { Downloads, fileNameOf, ZIP_MIME_TYPE } from '../shared/downloads.service';

@Injectable()
export class ItemDownloads {
  private readonly orderRest = inject(OrderRest);
  private readonly downloads = inject(Downloads);

  /** Downloads the pictures of an ordered item, and opens the share sheet. */
  downloadImages(itemId: number, orderId: string): void {
    this.downloads.start({
      key: `images ${itemId}`,
      urlRequest: this.orderRest.getItemImageUrl(itemId, orderId),
      toFileName: (url) => fileNameOf(url) || `item_${itemId}.zip`,
      mimeType: ZIP_MIME_TYPE,
    });
  }

  /** Downloads the test report for a product code, and opens the share sheet. */
  downloadTestReport(code: string): void {
    this.downloads.start({
      key: `report ${code}`,
      urlRequest: this.orderRest.getItemTestReport(code),
      toFileName: (url) => fileNameOf(url) || `test_report_${code}.zip`,
      mimeType: ZIP_MIME_TYPE,
    });
  }
}
