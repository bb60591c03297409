import { Component } from '@angular/core';
import { AppSharedModule } from '../../../shared/app-shared';

@Component({
  selector: 'zv-billing-notice',
  imports: [AppSharedModule],
  template: `
    <p class="zv-tip">
      <zv-icon name="information-circle-outline" />
      <span>
        <b>{{ 'Notice' | zvlabel }}</b>
        {{
          'Credit card companies require that your billing address on an order be the same as the billing address registered with them.'
            | zvtranslate
        }}
      </span>
    </p>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--zv-3);
    }
  `,
  host: { class: 'zv-part' },
})
export class BillingNoticeComponent {}
