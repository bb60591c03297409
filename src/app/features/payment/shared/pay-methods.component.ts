import { Component, inject } from '@angular/core';
import { PaymentType, PayMethod } from '../../../core/records/payment';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { isPaypalShownAsCard, PaymentDetails } from '../payment-details.service';
import { PaymentFlow } from '../payment-flow.service';
import { TransferCashbackComponent } from './transfer-cashback.component';

const CARD_ICON = 'card-outline';
const ICONS: Partial<Record<PaymentType, string>> = {
  [PaymentType.PAYPAL]: 'logo-paypal',
  [PaymentType.PAYPALCREDIT]: 'logo-paypal',
  [PaymentType.PINGPON]: CARD_ICON,
  [PaymentType.PCart]: CARD_ICON,
  [PaymentType.Pacy]: CARD_ICON,
  [PaymentType.BANKTRANSFER]: 'business-outline',
  [PaymentType.CHECK]: 'reader-outline',
};

@Component({
  selector: 'app-pay-methods',
  imports: [AppSharedModule, TransferCashbackComponent],
  template: `
    <div class="zv-rows" role="radiogroup" [attr.aria-label]="'Pay Via' | zvtranslate">
      @for (method of details.payMethods; track method.id) {
        <div [class.on]="isChosen(method)">
          <button
            type="button"
            class="zv-pick"
            role="radio"
            [attr.aria-checked]="isChosen(method)"
            [disabled]="flow.isPaying"
            (click)="details.selectMethod(method.id)"
          >
            <zv-icon [name]="isChosen(method) ? 'checkmark-circle' : 'ellipse-outline'" />
            <span>{{ titleOf(method) }}</span>
            <span class="logo"><zv-icon [name]="iconOf(method)" /></span>
          </button>
          @if (isChosen(method) && isTransfer(method) && details.info.paymentDiscountTip; as cashback) {
            <div class="inside">
              <app-transfer-cashback [cashback]="cashback" [currency]="details.currency" />
            </div>
          }
        </div>
      }
    </div>
  `,
  styles: `
    .zv-rows {
      margin-bottom: 0;
    }
    .zv-pick {
      min-height: 52px;
    }
    .on span {
      font-weight: 600;
    }
    .logo {
      display: grid;
      place-items: center;
      width: 44px;
      height: 28px;
      border-radius: var(--zv-round-s);
      background: var(--zv-card);
      color: var(--zv-ink-2);
      box-shadow: inset 0 0 0 1px var(--zv-line);
    }
    .logo zv-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class PayMethodsComponent {
  readonly details = inject(PaymentDetails);
  readonly flow = inject(PaymentFlow);

  isChosen({ id }: PayMethod): boolean {
    return Number(id) === this.details.payType;
  }

  isTransfer({ id }: PayMethod): boolean {
    return Number(id) === PaymentType.BANKTRANSFER;
  }

  titleOf({ id, title }: PayMethod): string {
    const isRussian = Number(id) === PaymentType.KORONAPAY && ClientInfo.instance.lang === 'ru';
    return isRussian ? 'Золотая Корона' : title;
  }

  iconOf(method: PayMethod): string {
    return isPaypalShownAsCard(method) ? CARD_ICON : (ICONS[Number(method.id) as PaymentType] ?? 'wallet-outline');
  }
}
