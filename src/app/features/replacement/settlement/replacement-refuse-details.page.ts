import { Component } from '@angular/core';
import { Routes } from '@angular/router';
import { RefuseReplacementData } from '../../../core/records/replacement';
import { ReplacementParcel } from '../delivery/open-delivery';
import { Bill, refusalBill } from '../shared/bill';
import { CONFIRMATION_TEXTS, REPLACEMENT_TYPE } from '../shared/codes';
import { SETTLEMENT_PAGE_IMPORTS, SettlementPage } from './settlement-page';

/** Sends the available goods of an order, and cancels the rest. */
@Component({
  selector: 'app-replacement-refuse-details',
  imports: SETTLEMENT_PAGE_IMPORTS,
  templateUrl: './settlement.page.html',
  styleUrl: './settlement.page.css',
})
export class ReplacementRefuseDetailsPage extends SettlementPage<RefuseReplacementData> {
  readonly title = 'Ship the ready and cancel the rest';
  protected readonly question = CONFIRMATION_TEXTS.toCancelRest;

  private deliveryId?: number;

  protected fetchData() {
    return this.rest.showRefuseReplacement(this.orderId, this.deliveryId, this.category.id, REPLACEMENT_TYPE);
  }

  /** Cancels the missing goods. The order already has the tax numbers, so they are not sent. */
  protected submit() {
    return this.rest.refuseReplacement(this.orderId, this.deliveryId, '', '', '', -1, '');
  }

  protected billOf(data: RefuseReplacementData): Bill {
    this.deliveryId = data.refuseInfo.deliveryId;
    return refusalBill(data);
  }

  protected setMethod(_: ReplacementParcel, id: number): void {
    this.deliveryId = id;
  }
}

/** Routes of the page. */
export const ReplacementRefuseDetailsPageModule: Routes = [{ path: '', component: ReplacementRefuseDetailsPage }];
