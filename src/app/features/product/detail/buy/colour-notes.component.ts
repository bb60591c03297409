import { Component, inject } from '@angular/core';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ProductPageState } from '../product-page-state';

/** Notes for products whose colour or shape may differ from the pictures. */
@Component({
  selector: 'app-colour-notes',
  imports: [AppSharedModule],
  template: `
    @if (state.product.tag?.['randomMix']) {
      <p>
        {{
          'Please Note: Due to stock variety, color or shape of mixed products may vary from photo sample shown on our website'
            | zvtranslate
        }}.
      </p>
    }
    @if (state.detail?.randomColor) {
      <p>
        {{
          'Please Note: As products are delivered in random colors (single or mixed) , the actual color you receive may vary from the images shown.'
            | zvtranslate
        }}
      </p>
    }
  `,
  styles: `
    :host:empty {
      display: none;
    }
  `,
  host: { class: 'zv-note' },
})
export class ColourNotesComponent {
  readonly state = inject(ProductPageState);
}
