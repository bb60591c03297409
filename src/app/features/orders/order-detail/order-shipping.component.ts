import { Component, Input } from '@angular/core';
import { OrderDetail, OrderShippingInfo } from '../../../core/records/order';
import { AppSharedModule } from '../../../shared/app-shared';
import { MoneyLine } from '../../../shared/money-lines/money-line';
import { MoneyLinesComponent } from '../../../shared/money-lines/money-lines.component';
import { DELAYED_TRACKING_NOTE, hasDelayedTracking, shippingMethodText } from './free-shipping';
import { shippingLines } from './money-lines';
import { taxNumbers } from './tax-numbers';

@Component({
  selector: 'app-order-shipping',
  imports: [AppSharedModule, MoneyLinesComponent],
  template: `
    <dl class="zv-sum">
      <div>
        <dt>{{ 'Shipping Method' | zvlabel }}</dt>
        <dd>{{ method }}</dd>
      </div>
    </dl>
    <app-money-lines [lines]="lines" />
    @if (info) {
      <dl class="zv-sum">
        @if (info.weight != null) {
          <div>
            <dt>{{ (info.volumeWeight ? 'Volumetric Weight' : 'Weight') | zvlabel }}</dt>
            <dd>{{ info.weight | weight }}</dd>
          </div>
        }
        @if (info.invoiceValue) {
          <div>
            <dt>{{ 'Total value declared to customs' | zvlabel }}</dt>
            <dd>{{ info.invoiceValue | money }}</dd>
          </div>
        }
        @for (number of taxNumbers; track number.label) {
          <div>
            <dt>{{ number.label | zvlabel }}</dt>
            <dd>{{ number.code }}</dd>
          </div>
        }
      </dl>
    }
    @if (!hasParcels && hasDelayedTracking(order, order.shippingId)) {
      <p class="zv-tip">
        <span>
          <b>{{ 'Please note:' | zvtranslate }}</b>
          <span [innerHTML]="delayedTrackingNote | zvhtml: order.shippingName"></span>
        </span>
      </p>
    }
  `,
})
export class OrderShippingComponent {
  @Input({ required: true }) order!: OrderDetail;
  @Input() info?: OrderShippingInfo;
  /** Hides the note about delayed tracking, which each parcel shows itself. */
  @Input() hasParcels = false;

  readonly delayedTrackingNote = DELAYED_TRACKING_NOTE;
  readonly hasDelayedTracking = hasDelayedTracking;

  get method(): string {
    return shippingMethodText(this.order, this.order.shippingId, this.order.shippingName);
  }

  get lines(): MoneyLine[] {
    return shippingLines(this.order.priceSummary);
  }

  get taxNumbers() {
    return taxNumbers(this.info!);
  }
}
