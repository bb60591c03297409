import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { OrderStatus } from '../../../core/records/order-status';
import { ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

const COLOURS: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.Sent]: 'good',
  [OrderStatus.Finished]: 'good',
  [OrderStatus.Cancelled]: 'bad',
};

/** How far an order has come. A step that the app doesn't know shows nothing. */
@Component({
  selector: 'app-order-status',
  imports: [ZvTranslatePipe],
  template: `
    @if (name) {
      <span class="zv-status" [class]="colour">{{ name | zvtranslate }}</span>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusBadgeComponent {
  @Input({ required: true }) status!: OrderStatus;

  get name(): string | undefined {
    return OrderStatus[this.status];
  }

  get colour(): string {
    return COLOURS[this.status] ?? '';
  }
}
