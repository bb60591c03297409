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
import { Change, wasNotRefused, whenDone } from '../../../shared/change';
import { askFirst } from '../../../shared/global-modal/ask-first';
import { openDelivery, Stop } from '../../replacement/delivery/open-delivery';
import { NEW_COSTS, NO_SUCH_METHOD, SURE, WRONG_ITEMS } from '../../replacement/pieces/codes';
import { Settled } from '../../replacement/pieces/settled.service';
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
  @Input() isQuiet = false;
  /** The order is another one now. */
  @Output() readonly changed = new EventEmitter<void>();
  /** What it says from now on, and is the same otherwise. */
  @Output() readonly decided = new EventEmitter<Partial<OrderDetail>>();

  readonly deciding = new Change();
  private readonly actions = inject(OrderActions);
  private readonly orderRest = inject(OrderRest);
  private readonly replacementRest = inject(ReplacementRest);
  private readonly indicators = inject(LoadingController);
  private readonly navCtrl = inject(NavController);
  private readonly modals = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  private readonly settled = inject(Settled);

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
    askFirst(this.modals, SURE.toCancelRest, () => this.refuseReplacement());
  }

  showPartOrderModal(): void {
    askFirst(this.modals, SURE.toSendRestLater, () => this.partOrder());
  }

  showKeepWaitingModal(): void {
    if (!this.order.keepWaiting) askFirst(this.modals, 'Sure to keep waiting?', () => this.keepWaiting());
  }

  private refuseReplacement(deliveryId = this.order.shippingId): void {
    const { order } = this;
    // a free way that is gone has a free successor, which is tried once
    const request = this.refuseWith(deliveryId).pipe(
      concatMap((answer) =>
        answer?.message === NO_SUCH_METHOD && order.freeShipping && answer.newDeliveryId != null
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
    const isSettled = this.actions.isNow(this.order.orderId, ({ requireReplacement }) => !requireReplacement);
    const done = () => this.changed.emit();
    this.deciding.run(request, {
      cover: this.indicators,
      isDone: (answer) => answer?.status === true,
      done,
      refused: ({ message, invoiceCategory }) => {
        if (message === NEW_COSTS) this.open(costs);
        else if (message === NO_SUCH_METHOD && choose) choose(invoiceCategory);
        else this.settled.refused(this.order.orderId, () => void this.toasts.show(WRONG_ITEMS), done);
      },
      unclear: () => whenDone(isSettled, done),
    });
  }

  /** The order's own method is gone: the customer refuses with another one. */
  private async chooseMethod(invoiceCategory: number | undefined): Promise<void> {
    const { orderId, shippingId: deliveryId, appCurrency } = this.order;
    const choice = await openDelivery(this.modals, {
      orderId,
      deliveryId,
      invoiceCategory,
      stop: Stop.Ready,
      appCurrency,
    });
    if (choice) this.refuseReplacement(choice.choosedShipId);
  }

  private keepWaiting(): void {
    const { orderId } = this.order;
    const done = () => this.decided.emit({ keepWaiting: true });
    const isWaiting = this.actions.isNow(orderId, ({ keepWaiting }) => !!keepWaiting);
    this.deciding.run(this.orderRest.keepWaiting(orderId), {
      isDone: wasNotRefused,
      done,
      unclear: () => whenDone(isWaiting, done),
    });
  }

  private open(path: string, more?: Record<string, number | undefined>): void {
    openPage(this.navCtrl, path, { orderId: this.order.orderId, ...more });
  }
}
