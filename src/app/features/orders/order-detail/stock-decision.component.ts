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
import { ifServerConfirms, Mutation, wasNotRefused } from '../../../shared/mutation';
import { openDelivery, ReplacementParcel } from '../../replacement/delivery/open-delivery';
import {
  CONFIRMATION_TEXTS,
  COSTS_CHANGED_ERROR,
  METHOD_GONE_ERROR,
  WRONG_ITEMS_TEXT,
} from '../../replacement/shared/codes';
import { OrderPageReturn } from '../../replacement/shared/order-page-return.service';
import { openShortItems } from '../../replacement/short-items/open-short-items';
import { OrderActions } from '../order-actions.service';

/** Lets the customer decide what happens to items that are not in stock. */
@Component({
  selector: 'app-stock-decision',
  imports: [AppSharedModule],
  templateUrl: './stock-decision.component.html',
  styleUrl: './stock-decision.component.css',
  host: { class: 'zv-part' },
})
export class StockDecisionComponent {
  @Input({ required: true }) order!: OrderDetail;
  /** Whether the page has a more urgent main action. */
  @Input() isSecondary = false;
  /** Emits when the order must be loaded again. */
  @Output() readonly changed = new EventEmitter<void>();
  /** Emits the changed fields of the order. */
  @Output() readonly decided = new EventEmitter<Partial<OrderDetail>>();

  readonly deciding = new Mutation();
  private readonly actions = inject(OrderActions);
  private readonly orderRest = inject(OrderRest);
  private readonly replacementRest = inject(ReplacementRest);
  private readonly indicators = inject(LoadingController);
  private readonly navCtrl = inject(NavController);
  private readonly modals = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  private readonly orderPageReturn = inject(OrderPageReturn);

  get hasReplacements(): boolean {
    return (this.order.replaceItemCount ?? 0) > 0;
  }

  /** Lets the customer select an item that ran short, and opens its replacements. */
  async selectedReplacement(): Promise<void> {
    const productId = await openShortItems(this.modals, this.order.orderId);
    if (productId !== undefined) this.openReplacementPage('/replacement-list', { productId });
  }

  /** Opens the cart with the selected replacements. */
  viewReplace(): void {
    this.openReplacementPage('/replacement-cart');
  }

  /** After a confirmation, has the ready items shipped and the others cancelled. */
  showRefuseOrderModal(): void {
    confirmAction(this.modals, CONFIRMATION_TEXTS.toCancelRest, () => this.refuseReplacement());
  }

  /** After a confirmation, has the ready items shipped and the others put on back order. */
  showPartOrderModal(): void {
    confirmAction(this.modals, CONFIRMATION_TEXTS.toSendRestLater, () => this.partOrder());
  }

  /** After a confirmation, reports that the customer waits for the missing items, unless they already do. */
  showKeepWaitingModal(): void {
    if (!this.order.keepWaiting) confirmAction(this.modals, 'Sure to keep waiting?', () => this.keepWaiting());
  }

  /**
   * Has the ready items shipped and the others cancelled, and then reloads the order. If the shipping method no longer
   * exists, tries again with the server's proposal or the customer's choice. If the costs have changed, opens a page with
   * them instead.
   */
  private refuseReplacement(shippingMethodId = this.order.shippingId): void {
    const { order } = this;
    const request = this.sendRefusal(shippingMethodId).pipe(
      concatMap((response) =>
        // for free shipping, the server proposes another method
        response?.message === METHOD_GONE_ERROR && order.freeShipping && response.newDeliveryId != null
          ? this.sendRefusal(response.newDeliveryId)
          : of(response),
      ),
    );
    this.sendDecision(
      request,
      '/replacement-refuse-details',
      (readyLineCount) => void this.selectOtherMethod(readyLineCount),
    );
  }

  /** Returns the request to ship the ready items and cancel the others. The empty parameters are required. */
  private sendRefusal(shippingMethodId: number): Observable<ReplacementResult> {
    return this.replacementRest.refuseReplacement(this.order.orderId, shippingMethodId, '', '', '', -1, '');
  }

  /** Has the ready items shipped and the others put on back order. If the costs have changed, opens a page with them. */
  private partOrder(): void {
    // -1: no shipping method is selected
    this.sendDecision(this.replacementRest.partOrder(this.order.orderId, -1, -1), '/replacement-part-order');
  }

  /**
   * Sends a decision. Emits `changed` if the shortage is settled, and shows a message after a refusal.
   * @param costsPath page to open instead of the message if the shipping costs have changed
   * @param selectMethod called instead of the message if the shipping method no longer exists
   */
  private sendDecision(
    request: Observable<ReplacementResult>,
    costsPath: string,
    selectMethod?: (readyLineCount?: number) => void,
  ): void {
    const isDecided = this.actions.checkOrder(this.order.orderId, ({ requireReplacement }) => !requireReplacement);
    const onSuccess = () => this.changed.emit();
    this.deciding.run(request, {
      loading: this.indicators,
      isSuccess: (response) => response?.status === true,
      onSuccess,
      onRefused: ({ message, invoiceCategory: readyLineCount }) => {
        if (message === COSTS_CHANGED_ERROR) this.openReplacementPage(costsPath);
        else if (message === METHOD_GONE_ERROR && selectMethod) selectMethod(readyLineCount);
        else
          this.orderPageReturn.onRefused(this.order.orderId, () => void this.toasts.show(WRONG_ITEMS_TEXT), onSuccess);
      },
      onUnknownOutcome: () => ifServerConfirms(isDecided, onSuccess),
    });
  }

  /** Lets the customer select another shipping method. Ships the ready items with it, and cancels the others. */
  private async selectOtherMethod(readyLineCount: number | undefined): Promise<void> {
    const { orderId, shippingId: deliveryId, appCurrency } = this.order;
    const choice = await openDelivery(this.modals, {
      orderId,
      deliveryId,
      invoiceCategory: readyLineCount,
      stop: ReplacementParcel.Ready,
      appCurrency,
    });
    if (choice) this.refuseReplacement(choice.choosedShipId);
  }

  /** Reports that the customer waits for the missing items. Emits `decided` after success. */
  private keepWaiting(): void {
    const { orderId } = this.order;
    const onSuccess = () => this.decided.emit({ keepWaiting: true });
    const isWaiting = this.actions.checkOrder(orderId, ({ keepWaiting }) => !!keepWaiting);
    this.deciding.run(this.orderRest.keepWaiting(orderId), {
      isSuccess: wasNotRefused,
      onSuccess,
      onUnknownOutcome: () => ifServerConfirms(isWaiting, onSuccess),
    });
  }

  private openReplacementPage(path: string, params?: Record<string, number | undefined>): void {
    openPage(this.navCtrl, path, { orderId: this.order.orderId, ...params });
  }
}
