import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { PartOrderData } from '../../../core/records/replacement';
import { ReplacementParcel } from '../delivery/open-delivery';
import { Bill, partBill } from '../shared/bill';
import { CONFIRMATION_TEXTS, REPLACEMENT_TYPE } from '../shared/codes';
import { SETTLEMENT_PAGE_IMPORTS, SettlementPage } from './settlement-page';

/** Sends the available goods of an order now, and the rest later. */
@Component({
  selector: 'app-replacement-part-order',
  imports: SETTLEMENT_PAGE_IMPORTS,
  templateUrl: './settlement.page.html',
  styleUrl: './settlement.page.css',
})
export class ReplacementPartOrderPage extends SettlementPage<PartOrderData> {
  readonly title = 'Ship the ready and put the rest on back-order';
  protected readonly question = CONFIRMATION_TEXTS.toSendRestLater;

  private readyDeliveryId?: number;
  private unReadyDeliveryId?: number;

  protected fetchData() {
    const { orderId, readyDeliveryId, unReadyDeliveryId, category } = this;
    return this.rest.showPartOrder(orderId, readyDeliveryId, unReadyDeliveryId, category.id, REPLACEMENT_TYPE);
  }

  protected submit() {
    return this.rest.partOrder(this.orderId, this.readyDeliveryId, this.unReadyDeliveryId);
  }

  /** Returns the costs, and remembers the shipping method of each parcel. */
  protected billOf(data: PartOrderData): Bill {
    const { readyDeliveryId, unReadyDeliveryId } = data.partOrderInfo;
    Object.assign(this, { readyDeliveryId, unReadyDeliveryId });
    return partBill(data);
  }

  protected setMethod(parcel: ReplacementParcel, id: number): void {
    if (parcel === ReplacementParcel.Rest) this.unReadyDeliveryId = id;
    else this.readyDeliveryId = id;
  }
}

/** Routes of the page. */
export const ReplacementPartOrderPageModule: Routes = [{ path: '', component: ReplacementPartOrderPage }];
