import { Component, inject } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { ClientInfo } from '../../../../core/session/client-info';
import { openSignIn } from '../../../../core/session/sign-in-opener';
import { AppSharedModule } from '../../../../shared/app-shared';
import { openSheet } from '../../../../shared/sheet';
import { ProductPageState } from '../product-page-state';
import { MemberPricesComponent } from './member-prices.component';

/** Coupon for visitors who register, and the prices for members. */
@Component({
  selector: 'app-member-offers',
  imports: [AppSharedModule],
  template: `
    @if (!info.isLogin() || prices.length) {
      <section class="zv-part">
        <h2>{{ 'Promotion' | zvlabel }}</h2>
        <div class="zv-rows">
          @if (!info.isLogin()) {
            <button type="button" class="zv-go" (click)="toRegister()">
              <zv-icon class="s" name="ticket-outline" />
              <span [innerHTML]="'Coupon: <b>US $53.00</b> for NEW Client.' | zvhtml"></span>
              <b class="zv-link">{{ 'Register Now >>' | zvtranslate }}</b>
            </button>
          }
          @if (prices.length) {
            <button type="button" class="zv-go" (click)="showPrices()">
              <zv-icon class="s" name="pricetags-outline" />
              <span>{{ 'Member Discounts Up to 20% OFF' | zvtranslate }}</span>
              <zv-icon class="s" name="chevron-forward" />
            </button>
          }
        </div>
      </section>
    }
  `,
  styles: `
    .zv-part {
      padding-bottom: 0;
    }
    .zv-rows:last-child {
      margin-bottom: 0;
    }
    h2 {
      font: var(--zv-strong);
    }
    .zv-link {
      max-width: 45%;
      font: var(--zv-small);
      font-weight: 600;
      text-align: right;
    }
  `,
})
export class MemberOffersComponent {
  readonly info = ClientInfo.instance;
  private readonly state = inject(ProductPageState);
  private readonly modalCtrl = inject(ModalController);

  get prices() {
    return this.state.detail?.prprices ?? [];
  }

  toRegister(): void {
    void openSignIn(this.modalCtrl, { isLogin: false });
  }

  showPrices(): void {
    void openSheet(this.modalCtrl, MemberPricesComponent, { prices: this.prices });
  }
}
