import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { concatMap, Observable, of } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { OrderDetail, ReplacementResult } from '../../../core/records/order';
import { OrderRest } from '../../../core/rest/order-rest';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { ToastHelper } from '../../../core/toast-helper';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { confirmAction } from '../../../shared/global-modal/confirm-action';
import { ifConfirmed, Mutation, wasNotRefused } from '../../../shared/mutation';
import { openDelivery, ReplacementParcel } from '../../replacement/delivery/open-delivery';
import {
  CONFIRMATION_TEXTS,
  COSTS_CHANGED_ERROR,
  METHOD_GONE_ERROR,
  WRONG_ITEMS_TEXT,
} from '../../replacement/shared/codes';
import { ReplacementExit } from '../../replacement/shared/replacement-exit.service';
import { openShortItems } from '../../replacement/short-items/open-short-items';
import { OrderActions } from '../order-actions.service';

/** Some of the order is not in stock: the customer says what becomes of it. */
@Component({
  selector: 'app-stock-decision',
  imports: [AppSharedModule],
  templateUrl: './stock-decision.component.html',
  styleUrl: './stock-decision.component.css',
  host: { class: 'zv-part' },
})
export class StockDecisionComponent {
  @Input({ required: true }) order!: OrderDetail;
  /** Something more urgent is the main action of the screen. */
  @Input() isSecondary = false;
  /** The order is another one now. */
  @Output() readonly changed = new EventEmitter<void>();
  /** What it says from now on, and is the same otherwise. */
  @Output() readonly decided = new EventEmitter<Partial<OrderDetail>>();

  readonly deciding = new Mutation();
  private readonly actions = inject(OrderActions);
  private readonly orderRest = inject(OrderRest);
  private readonly replacementRest = inject(ReplacementRest);
  private readonly indicators = inject(LoadingController);
  private readonly navCtrl = inject(NavController);
  private readonly modals = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  private readonly settled = inject(ReplacementExit);

  get hasChosen(): boolean {
    return (this.order.replaceItemCount ?? 0) > 0;
  }

  async selectedReplacement(): Promise<void> {
    const productId = await openShortItems(this.modals, this.order.orderId);
    if (productId !== undefined) this.open('/replacement-list', { productId });
  }

  viewReplace(): void {
    this.open('/replacement-cart');
  }

  showRefuseOrderModal(): void {
    confirmAction(this.modals, CONFIRMATION_TEXTS.toCancelRest, () => this.refuseReplacement());
  }

  showPartOrderModal(): void {
    confirmAction(this.modals, CONFIRMATION_TEXTS.toSendRestLater, () => this.partOrder());
  }

  showKeepWaitingModal(): void {
    if (!this.order.keepWaiting) confirmAction(this.modals, 'Sure to keep waiting?', () => this.keepWaiting());
  }

  private refuseReplacement(deliveryId = this.order.shippingId): void {
    const { order } = this;
    // a free way that is gone has a free successor, which is tried once
    const request = this.refuseWith(deliveryId).pipe(
      concatMap((answer) =>
        answer?.message === METHOD_GONE_ERROR && order.freeShipping && answer.newDeliveryId != null
          ? this.refuseWith(answer.newDeliveryId)
          : of(answer),
      ),
    );
    this.decide(request, '/replacement-refuse-details', (invoiceCategory) => void this.chooseMethod(invoiceCategory));
  }

  private refuseWith(deliveryId: number): Observable<ReplacementResult> {
    return this.replacementRest.refuseReplacement(this.order.orderId, deliveryId, '', '', '', -1, '');
  }

  private partOrder(): void {
    this.decide(this.replacementRest.partOrder(this.order.orderId, -1, -1), '/replacement-part-order');
  }

  /**
   * @param costs page on which the customer sees what sending costs now
   * @param choose lets her take another way, where the order's own is gone
   */
  private decide(
    request: Observable<ReplacementResult>,
    costs: string,
    choose?: (invoiceCategory?: number) => void,
  ): void {
    const isSettled = this.actions.checkOrder(this.order.orderId, ({ requireReplacement }) => !requireReplacement);
    const done = () => this.changed.emit();
    this.deciding.run(request, {
      loading: this.indicators,
      isSuccess: (answer) => answer?.status === true,
      onSuccess: done,
      onRefused: ({ message, invoiceCategory }) => {
        if (message === COSTS_CHANGED_ERROR) this.open(costs);
        else if (message === METHOD_GONE_ERROR && choose) choose(invoiceCategory);
        else this.settled.onRefused(this.order.orderId, () => void this.toasts.show(WRONG_ITEMS_TEXT), done);
      },
      onUnknownOutcome: () => ifConfirmed(isSettled, done),
    });
  }

  /** The order's own method is gone: the customer refuses with another one. */
  private async chooseMethod(invoiceCategory: number | undefined): Promise<void> {
    const { orderId, shippingId: deliveryId, appCurrency } = this.order;
    const choice = await openDelivery(this.modals, {
      orderId,
      deliveryId,
      invoiceCategory,
      stop: ReplacementParcel.Ready,
      appCurrency,
    });
    if (choice) this.refuseReplacement(choice.choosedShipId);
  }

  private keepWaiting(): void {
    const { orderId } = this.order;
    const done = () => this.decided.emit({ keepWaiting: true });
    const isWaiting = this.actions.checkOrder(orderId, ({ keepWaiting }) => !!keepWaiting);
    this.deciding.run(this.orderRest.keepWaiting(orderId), {
      isSuccess: wasNotRefused,
      onSuccess: done,
      onUnknownOutcome: () => ifConfirmed(isWaiting, done),
    });
  }

  private open(path: string, more?: Record<string, number | undefined>): void {
    openPage(this.navCtrl, path, { orderId: this.order.orderId, ...more });
  }
}
