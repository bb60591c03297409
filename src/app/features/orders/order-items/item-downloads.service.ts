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
      address: this.orderRest.getItemImageUrl(itemId, orderId),
      nameOf: (address) => fileNameOf(address) || `item_${itemId}.zip`,
      type: ZIP_MIME_TYPE,
    });
  }

  testReport(code: string): void {
    this.downloads.start({
      key: `report ${code}`,
      address: this.orderRest.getItemTestReport(code),
      nameOf: (address) => fileNameOf(address) || `test_report_${code}.zip`,
      type: ZIP_MIME_TYPE,
    });
  }
}
