import { Component, inject, TemplateRef, ViewChild } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { RingSizeTable } from '../../../../core/records/product-detail';
import { ProductRest } from '../../../../core/rest/product-rest';
import { openHelpPage } from '../../../../core/util/help-page';
import { createSamePageCheck } from '../../../../core/util/same-page-check';
import { AppSharedModule } from '../../../../shared/app-shared';
import { openGlobalModal } from '../../../../shared/global-modal/global-modal.component';
import { SubmitGuard } from '../../../../shared/request-guards';
import { ProductPageState } from '../product-page-state';

/** States of responses that contain the converted size. */
const RING_SIZE_STATE = 20;
const INCHES_STATE = 21;

/** A dimension, such as the inside diameter, in several units. */
interface Dimension {
  name: string;
  values: [unit: string, size: string][];
}

@Component({
  selector: 'app-size-guide',
  imports: [AppSharedModule],
  template: `
    <button type="button" class="zv-link" (click)="open()">
      <zv-icon class="s" name="resize-outline" /> {{ 'Size Guide' | zvtranslate }}
    </button>
    <ng-template #guide>
      @for (dimension of dimensions; track dimension.name) {
        @if (dimension.name) {
          <h3>{{ dimension.name | zvtranslate }}</h3>
        }
        <dl>
          @for (value of dimension.values; track value[0]) {
            <dt>{{ value[0] | zvtranslate }}</dt>
            <dd [innerHTML]="value[1] | keepHtml"></dd>
          }
        </dl>
      }
    </ng-template>
  `,
  styles: `
    :host {
      max-width: 48%;
    }
    :host .zv-link {
      max-width: none;
      display: flex;
      align-items: center;
      gap: var(--zv-1);
      min-height: var(--zv-touch);
      font: var(--zv-small);
      font-weight: 600;
    }
    /* makes the whole row tappable, except the top, which belongs to the tappable area of the badges above */
    .zv-link::after {
      content: '';
      position: absolute;
      inset: 8px 0 0;
    }
    h3 {
      margin: var(--zv-3) 0 var(--zv-1);
      font: var(--zv-strong);
      color: var(--zv-ink);
    }
    dl {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: var(--zv-2) var(--zv-4);
      font: var(--zv-small);
    }
    dd {
      font-variant-numeric: tabular-nums;
      text-align: right;
      color: var(--zv-ink);
    }
  `,
})
export class SizeGuideComponent {
  dimensions: Dimension[] = [];

  private readonly state = inject(ProductPageState);
  private readonly rest = inject(ProductRest);
  private readonly modalCtrl = inject(ModalController);
  private readonly sizeRequest = new SubmitGuard();

  @ViewChild('guide') private readonly guide!: TemplateRef<unknown>;

  /** Shows the product's size in other units, or an article about sizes on the web site. */
  open(): void {
    const { size, sizeEn } = this.state.detail!.productSpecification ?? {};
    if (!size) return this.openArticle();
    const isSamePage = createSamePageCheck();
    this.sizeRequest.exhaust(this.rest.toSizeOfGuide(this.state.product.base.id, size, sizeEn)).subscribe({
      next: ({ state, data }) => {
        if (!isSamePage()) return;
        if (state === RING_SIZE_STATE) this.openDialog(ringDimensions(data as RingSizeTable));
        else if (state === INCHES_STATE) this.openDialog(inchDimensions(size, data as string));
        else this.openArticle();
      },
      error: () => undefined,
    });
  }

  private openDialog(dimensions: Dimension[]): void {
    this.dimensions = dimensions;
    void openGlobalModal(this.modalCtrl, { title: 'Size Guide'.zvtranslate(), template: this.guide });
  }

  private openArticle(): void {
    openHelpPage('sizes');
  }
}

/** Returns one dimension without a name: the original `size`, and `inches`, as converted by the server. */
const inchDimensions = (size: string, inches: string): Dimension[] => [
  {
    name: '',
    values: [
      ['Size', size],
      ['Switch to inch', inches],
    ],
  },
];

/**
 * Returns the inside diameter, the inside circumference, and the ring size in different countries. `ring.unit` is the
 * diameter in mm.
 */
const ringDimensions = (ring: RingSizeTable): Dimension[] => [
  {
    name: 'Inside Diameter',
    values: [
      ['inch', ring.inch],
      ['mm', ring.unit],
    ],
  },
  {
    name: 'Inside Circumference',
    values: [
      ['inch', ring.otherInch],
      ['mm(ISO /Europe)', ring.size0],
    ],
  },
  {
    name: 'Sizes',
    values: [
      ['US, Canada, Mexico', ring.size1],
      ['UK, Ireland, Australia, South Africa, New Zealand', ring.size2],
      ['China, Japan, South Korea, South America', ring.size3],
      ['India', ring.size4],
      ['Italy, Spain, Netherlands, Switzerland', ring.size5],
    ],
  },
];
