import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { OrderStatus } from '../../../core/records/order-status';
import { ZvLabelPipe, ZvTranslatePipe } from '../../../shared/pipes/text.pipes';

const COLOURS: Partial<Record<OrderStatus, string>> = {
  [OrderStatus.Sent]: 'good',
  [OrderStatus.Finished]: 'good',
  [OrderStatus.Cancelled]: 'bad',
};

/** Shows nothing if the app doesn't know the status. */
@Component({
  selector: 'app-order-status',
  imports: [ZvLabelPipe, ZvTranslatePipe],
  template: `
    @if (name) {
      {{ 'Status' | zvlabel }} <span class="zv-status" [class]="colour">{{ name | zvtranslate }}</span>
    }
  `,
  styles: `
    :host {
      font: var(--zv-small);
      color: var(--zv-ink-2);
      text-align: right;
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
