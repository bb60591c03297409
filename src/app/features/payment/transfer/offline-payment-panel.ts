import { Directive, inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { finalize, map, Observable } from 'rxjs';
import { CHECKOUT, PaymentType } from '../../../core/records/payment';
import { ApiResult } from '../../../core/response-state';
import { OrderRest } from '../../../core/rest/order-rest';
import { PaymentRest } from '../../../core/rest/payment-rest';
import { openPage } from '../../../core/util/open-page';
import { FormPage } from '../../../shared/form/form-page';
import { ifServerConfirms, withBaseline } from '../../../shared/mutation';
import { PaymentDetails } from '../payment-details.service';
import { PaymentFlow } from '../payment-flow.service';

interface OrderState {
  priceSummary?: { toBeConfirm?: number | null } | null;
}

/** The customer pays outside the app, by bank transfer or check, and reports the payment here. */
@Directive()
export abstract class OfflinePaymentPanel extends FormPage {
  readonly details = inject(PaymentDetails);
  readonly flow = inject(PaymentFlow);
  protected readonly rest = inject(PaymentRest);
  private readonly orders = inject(OrderRest);
  private readonly loadingCtrl = inject(LoadingController);
  protected abstract readonly method: PaymentType;

  amount = '';

  /** Whether the order was just placed. Then there is no payment to report yet. */
  get isNewOrder(): boolean {
    return this.details.pageForm === CHECKOUT;
  }

  protected get isAmountWrong(): boolean {
    return !/^\d+(\.\d{1,2})?$/.test(this.amount.trim()) || !Number(this.amount);
  }

  /** Whether the cash balance pays a part. */
  protected get isUseCash(): boolean {
    return this.details.creditsIn(this.details.currency).cash > 0;
  }

  /**
   * Reports a payment to the shop, and calls `onSuccess`. If the amount due has changed on the server, only shows that. After
   * a refusal, shows an error and reloads the order.
   */
  protected async reportPayment(report: Observable<ApiResult>, onSuccess: () => void): Promise<void> {
    if (this.sending.isPending || !(await this.flow.tryStart({ method: this.method, isWhole: false }))) return;
    // after a lost response, a higher sum of reported payments shows that this report has arrived
    const { request, isDone } = withBaseline(this.loadUnconfirmedSum(), report, (now, before) => now > before);
    const sent = request.pipe(finalize(() => this.flow.cancel()));
    this.sending.run(sent, {
      loading: this.loadingCtrl,
      onSuccess,
      onRefused: () => {
        void this.toasts.show('System error!');
        // the amount due may have changed meanwhile
        this.details.load('invalidated');
      },
      onUnknownOutcome: () => ifServerConfirms(isDone, onSuccess),
    });
  }

  /** Emits the sum of the reported payments that the shop has not received yet, in the customer's currency. */
  private loadUnconfirmedSum(): Observable<number> {
    const { customerId, currencyId } = this.clientInfo;
    const order: Observable<OrderState | null> = this.orders.getOrderDetail(
      this.details.orderId,
      customerId,
      currencyId,
    );
    return order.pipe(map((state) => state?.priceSummary?.toBeConfirm ?? 0));
  }

  protected toOrderDetail(): void {
    openPage(this.navCtrl, '/order-detail', { orderId: this.details.orderId }, { replaceUrl: true });
  }

  /** Replaces this page with the completion page, and passes `extraParams` to it. */
  protected openCompletionPage(extraParams: Record<string, string | number | undefined> = {}): void {
    const { orderId, pageForm } = this.details;
    const query = { orderId, pageForm, payMethod: this.method, ...extraParams };
    openPage(this.navCtrl, 'payment/payment-complete', query, { replaceUrl: true });
  }
}
