import { Directive } from '@angular/core';
import { catchError, map, Observable, of, switchMap } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { HttpError } from '../../../core/http/http-error';
import { PaymentCenterInfo, PaymentType, PayMethod } from '../../../core/records/payment';
import { platformName } from '../../../platform/device';
import { PaymentTerms, Portion } from '../amounts/portion';
import { openHostedPage } from '../shared/hosted-page';
import { PayPanel } from '../shared/pay-panel';
import { PaymentOutcome } from '../shared/pending-payments.service';
import { cardPageUrl } from './card-page-url';

const TOO_LITTLE = 'Payment failed: Please change a card to pay or contact our customer service for assistance.';
const [UNPAID, PAID] = [1, 2];
const VIA_PAYPAL =
  'To pay with other types of credit cards (such as American Express or JCB), please ' +
  "<a style='text-decoration:underline'>click here</a> " +
  'to use a credit card via PayPal (no PayPal account registration required).';

/**
 * Cards are charged on pages that the shop's server hosts: the app never sees a card. It opens such a page and asks the shop
 * what came of it, however its window was closed.
 */
@Directive()
export abstract class CardPanel extends PayPanel {
  abstract readonly brands: string[];
  protected abstract readonly method: PaymentType;
  protected abstract readonly source: string;
  /** Addresses at which the hosted page is through. */
  protected abstract readonly returnPaths: string[];

  protected readonly errorTexts = {
    invalid: 'creditMessages.amoutMsg',
    aboveMost: 'creditMessages.maxMsg',
    aboveDue: 'This is more than you need to pay.',
  };

  /** The most that the method takes at once, in each currency. */
  protected abstract maxAmounts(info: PaymentCenterInfo): string | null | undefined;
  protected abstract pageUrl(portion: Portion): string;
  /** What the shop says of the last try: 1 for not paid, 2 for paid. */
  protected status(): Observable<number | string> {
    return of(0);
  }

  /** In US dollars. */
  protected minUsd(_: PaymentCenterInfo): number {
    return 0;
  }

  readonly paypalFallbackTip = VIA_PAYPAL;

  /** The way out for cards that the company doesn't take. */
  get paypalFallback(): PayMethod | undefined {
    return undefined;
  }

  get terms(): PaymentTerms {
    return this.details.termsFor(this.maxAmounts(this.details.info));
  }

  async toPaymentCompletePage(): Promise<void> {
    const portion = this.validatePortion();
    if (!portion) return;
    if (portion.usd < this.minUsd(this.details.info)) return void this.toasts.show(TOO_LITTLE);
    const { method, source } = this;
    const { usd, isWhole } = portion;
    if (!(await this.flow.tryStart({ method, source, usd, isWhole }))) return;
    this.flow.followWindow(
      openHostedPage(this.pageUrl(portion), this.returnPaths).pipe(switchMap((end) => this.outcomeAfter(end, portion))),
    );
  }

  /** A window may be closed by hand after the payment as well. */
  protected outcomeAfter(end: URL | undefined, _: Portion): Observable<PaymentOutcome> {
    return this.status().pipe(
      map((status): PaymentOutcome => {
        const isPaid = Number(status) === PAID;
        if (isPaid && this.isFirst) return 'paid';
        if (!end) return 'closed';
        if (isPaid) return 'unknown';
        return Number(status) === UNPAID ? 'unpaid' : 'late';
      }),
      catchError((failure: HttpError) => {
        failure.isHandled = true;
        return of<PaymentOutcome>('unknown');
      }),
    );
  }

  /** Else "paid" may mean an earlier part of the order: what is still due tells. */
  private get isFirst(): boolean {
    return !this.details.info.orderAmount.totalPaidAmount && !this.flow.isPartPaymentPending;
  }

  /** What two of the card companies want to know. */
  protected commonPageUrl(page: string, { amount, usd }: Portion): string {
    const { details: desk, clientInfo } = this;
    const { couponCode, coupon, cash } = desk.creditsIn(desk.currency);
    return cardPageUrl(AppConfig.serverUrl + page, {
      customerId: clientInfo.customerId,
      currencyId: desk.currency.id,
      orderId: desk.orderId,
      couponCode,
      cashBalance: cash,
      couponValue: coupon,
      amount,
      amountUsd: usd.toFixed(2),
      totalAmount: desk.info.orderAmount.orderTotalAmount,
      needPaymentAmount: this.terms.due,
      lang: clientInfo.lang,
      source: this.device,
      scheme: AppConfig.serverUrl,
    });
  }

  protected get device(): number {
    return platformName() === 'ios' ? 3 : 2;
  }
}
