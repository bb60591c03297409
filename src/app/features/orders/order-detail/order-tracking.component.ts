import { Component, Input } from '@angular/core';
import { OrderDetail, OrderTrackPackage } from '../../../core/records/order';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { parseUrl } from '../../../platform/parse-url';
import { AppSharedModule } from '../../../shared/app-shared';
import { DELAYED_TRACKING_NOTE, hasDelayedTracking, shippingMethodText } from './free-shipping';
import { parcelTitle } from './parcel-title';

/** Parses the URL of a carrier, also if the server has omitted "https://". */
const parseCarrierUrl = (url = ''): URL | undefined => parseUrl(/^https?:/i.test(url) ? url : `https://${url}`);

@Component({
  selector: 'app-order-tracking',
  imports: [AppSharedModule],
  templateUrl: './order-tracking.component.html',
  styleUrl: './order-tracking.component.css',
})
export class OrderTrackingComponent {
  @Input({ required: true }) order!: OrderDetail;
  @Input({ required: true }) parcels!: (OrderTrackPackage | null)[];

  readonly delayedTrackingNote = DELAYED_TRACKING_NOTE;
  readonly hasDelayedTracking = hasDelayedTracking;

  title(number: number): string {
    return parcelTitle('tracking', number);
  }

  method({ deliveryId, shippingMethod }: OrderTrackPackage): string {
    return shippingMethodText(this.order, deliveryId, shippingMethod);
  }

  /** Returns only the host name, since the whole URL wouldn't fit. */
  siteOf({ url }: OrderTrackPackage): string | undefined {
    const host = parseCarrierUrl(url)?.host;
    return host?.includes('.') ? host : undefined;
  }

  /** Opens the carrier's web site. */
  toOrderTrack(url?: string): void {
    BrowserOpener.open(parseCarrierUrl(url)?.href);
  }
}
