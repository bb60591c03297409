import { Component, Input } from '@angular/core';
import { GREAT_BRITAIN } from '../../../core/country-and-shipping-ids';
import { ShippingMethodHint } from '../../../core/records/shipping';
import { AppSharedModule } from '../../../shared/app-shared';

/** Shows when the next container leaves, and when its goods arrive. */
@Component({
  selector: 'app-container-note',
  imports: [AppSharedModule],
  template: `
    <p>
      {{ "It's available for orders before" | zvtranslate }}
      <b class="date">{{ clue.orderCutoffDate }}</b> ({{ 'Only for' | zvtranslate }} {{ clue.countryName }}).
      {{ 'Order is scheduled to be sent out in' | zvtranslate }} <b>{{ clue.estimateDispatchDate }}</b>
      {{ 'by container to' | zvtranslate }} {{ clue.countryName }}
      {{ 'and then dispatch it to you by local post service. You may get it in' | zvtranslate }}
      <span class="date">{{ clue.estimateArrivalDate }}</span>{{ delay }}.
      {{
        'We are responsible for import Duty/VAT. If you need breakdown invoice with import Duty/VAT, please do not use this service.'
          | zvtranslate
      }}
    </p>
  `,
  styles: `
    .date {
      color: var(--zv-danger);
    }
  `,
})
export class ContainerNoteComponent {
  @Input({ required: true }) clue!: ShippingMethodHint;
  @Input() countryId?: number;

  get delay(): string {
    const text = 'Sometimes customs clearance may cause delay';
    return this.countryId === GREAT_BRITAIN ? ` (${text.zvtranslate()})` : '';
  }
}
