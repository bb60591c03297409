import { booleanAttribute, Component, EventEmitter, Input, Output } from '@angular/core';
import { ClientInfo } from '../../../../core/session/client-info';
import { AppSharedModule } from '../../../../shared/app-shared';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { Offer } from './offer';
import { OverflowDirective } from './overflow.directive';
import { Purchase } from './purchase';
import { Choice, VariantRow, variantRows } from './variant-rows';

const MAX_COMPACT_PICTURES = 5;

/** The colours, sizes and packings of a product. A tap shows that variant. */
@Component({
  selector: 'app-variant-rows',
  imports: [AppSharedModule, LazyImageDirective, OverflowDirective],
  templateUrl: './variant-rows.component.html',
  styleUrl: './variant-rows.component.css',
  host: { '[class.short]': 'isCompact' },
})
export class VariantRowsComponent {
  @Input({ required: true }) purchase!: Purchase;
  /** Limits each row to one line, except package sizes. */
  @Input({ transform: booleanAttribute }) isCompact = false;
  /** Emits on a tap on the arrow to the full list. */
  @Output() readonly more = new EventEmitter<void>();

  readonly info = ClientInfo.instance;

  private cachedOffer?: Offer;
  private cachedRows: VariantRow[] = [];

  get rows(): VariantRow[] {
    const { offer } = this.purchase;
    if (offer !== this.cachedOffer) this.cachedRows = this.createRows(offer!);
    this.cachedOffer = offer;
    return this.cachedRows;
  }

  /** For a product that is no longer sold, a compact list only has the rows with other variants. */
  private createRows(offer: Offer): VariantRow[] {
    const rows = variantRows(offer);
    return this.isCompact && !offer.product.base.display ? rows.filter(({ choices }) => choices.length > 1) : rows;
  }

  isCurrent({ productId }: Choice): boolean {
    return productId === this.purchase.product.base.id;
  }

  /** Returns the choices to show: all, or in a compact row of pictures only a few, with the current one among them. */
  visibleChoices({ choices }: VariantRow): Choice[] {
    if (!this.isCompact || !choices[0].picture) return choices;
    const first = choices.slice(0, MAX_COMPACT_PICTURES);
    const chosen = choices.find((choice) => this.isCurrent(choice));
    return !chosen || first.includes(chosen) ? first : [chosen, ...first.slice(0, -1)];
  }

  /** Whether a compact row of pictures is full. It then has an arrow to the full list. */
  isFullPictureRow({ choices }: VariantRow): boolean {
    return this.isCompact && !!choices[0].picture && choices.length >= MAX_COMPACT_PICTURES;
  }

  /** Whether a compact row of texts scrolls sideways. Package sizes wrap instead. */
  isScrollable({ name, choices }: VariantRow): boolean {
    return this.isCompact && !choices[0].picture && name !== 'packageProducts';
  }

  /** Returns the description of a picture. Packings have no names, so they are numbered. */
  altOf({ name, choices }: VariantRow, choice: Choice): string {
    const text = choice.text.zvtranslate();
    return name === 'packingWay' ? `${text} ${choices.indexOf(choice) + 1}` : text;
  }

  /** Returns the name of the current choice, if the choices of the row have names. */
  nameOf({ name, choices }: VariantRow): string | undefined {
    // colours and options
    const isNamed = name === 'collectives' || name === 'pwSpecs';
    return isNamed ? choices.find((choice) => this.isCurrent(choice))?.text : undefined;
  }
}
