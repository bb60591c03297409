import { inject, Injectable } from '@angular/core';
import { OrderRest } from '../../../core/rest/order-rest';
import { Downloads, fileNameOf, ZIP_MIME_TYPE } from '../shared/downloads.service';

/** The files of one ordered item. */
@Injectable()
export class ItemDownloads {
  private readonly orderRest = inject(OrderRest);
  private readonly downloads = inject(Downloads);

  images(itemId: number, orderId: string): void {
    this.downloads.start({
      key: `images ${itemId}`,
      urlRequest: this.orderRest.getItemImageUrl(itemId, orderId),
      toFileName: (address) => fileNameOf(address) || `item_${itemId}.zip`,
      mimeType: ZIP_MIME_TYPE,
    });
  }

  testReport(code: string): void {
    this.downloads.start({
      key: `report ${code}`,
      urlRequest: this.orderRest.getItemTestReport(code),
      toFileName: (address) => fileNameOf(address) || `test_report_${code}.zip`,
      mimeType: ZIP_MIME_TYPE,
    });
  }
}
