import { booleanAttribute, Component, EventEmitter, Input, Output } from '@angular/core';
import { ClientInfo } from '../../../../core/session/client-info';
import { AppSharedModule } from '../../../../shared/app-shared';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { Offer } from './offer';
import { OverflowDirective } from './overflow.directive';
import { Purchase } from './purchase';
import { Choice, VariantRow, variantRows } from './variant-rows';

/** Number of pictures in a compact row. A row with as many or more has an arrow to the full list, which shows their names. */
const COMPACT_PICTURE_COUNT = 5;

/** Shows the colours, sizes and packings of a product. A tap switches to that variant on the same page. */
@Component({
  selector: 'app-variant-rows',
  imports: [AppSharedModule, LazyImageDirective, OverflowDirective],
  templateUrl: './variant-rows.component.html',
  styleUrl: './variant-rows.component.css',
  host: { '[class.short]': 'isCompact' },
})
export class VariantRowsComponent {
  @Input({ required: true }) purchase!: Purchase;
  /** Limits each row to one line, except package sizes. A row with more choices has an arrow to the full list. */
  @Input({ transform: booleanAttribute }) isCompact = false;
  /** Emits on a tap on the arrow. */
  @Output() readonly more = new EventEmitter<void>();

  readonly info = ClientInfo.instance;

  /** The offer to which `cachedRows` belong. */
  private rowsOffer?: Offer;
  private cachedRows: VariantRow[] = [];

  /** Rows of choices, only computed when the offer changes. */
  get rows(): VariantRow[] {
    const { offer } = this.purchase;
    if (offer !== this.rowsOffer) this.cachedRows = this.createRows(offer!);
    this.rowsOffer = offer;
    return this.cachedRows;
  }

  /**
   * Returns the rows of choices. For a product that is no longer sold, a compact list only contains the rows with other
   * variants.
   */
  private createRows(offer: Offer): VariantRow[] {
    const rows = variantRows(offer);
    return this.isCompact && !offer.product.base.display ? rows.filter(({ choices }) => choices.length > 1) : rows;
  }

  isCurrent({ productId }: Choice): boolean {
    return productId === this.purchase.product.base.id;
  }

  /**
   * Returns all choices of the row. In a compact row of pictures, returns at most `COMPACT_PICTURE_COUNT`: the first ones, or
   * the current choice and the first others.
   */
  visibleChoices({ choices }: VariantRow): Choice[] {
    if (!this.isCompact || !choices[0].picture) return choices;
    const first = choices.slice(0, COMPACT_PICTURE_COUNT);
    const chosen = choices.find((choice) => this.isCurrent(choice));
    return !chosen || first.includes(chosen) ? first : [chosen, ...first.slice(0, -1)];
  }

  /** Whether the row has an arrow to the full list. */
  hasMore({ choices }: VariantRow): boolean {
    return this.isCompact && !!choices[0].picture && choices.length >= COMPACT_PICTURE_COUNT;
  }

  /** Whether the row scrolls in a single line. Package sizes wrap instead, since there are only a few. */
  isSingleLine({ name, choices }: VariantRow): boolean {
    return this.isCompact && !choices[0].picture && name !== 'packageProducts';
  }

  /** Returns the description of a picture. Packings have no names, so they are numbered. */
  altOf({ name, choices }: VariantRow, choice: Choice): string {
    const text = choice.text.zvtranslate();
    return name === 'packingWay' ? `${text} ${choices.indexOf(choice) + 1}` : text;
  }

  /** Returns the name of the current choice, if the choices of the row have names. */
  nameOf({ name, choices }: VariantRow): string | undefined {
    const isNamed = name === 'collectives' || name === 'pwSpecs';
    return isNamed ? choices.find((choice) => this.isCurrent(choice))?.text : undefined;
  }
}
