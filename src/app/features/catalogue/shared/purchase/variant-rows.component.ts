import { booleanAttribute, Component, EventEmitter, Input, Output } from '@angular/core';
import { ClientInfo } from '../../../../core/session/client-info';
import { AppSharedModule } from '../../../../shared/app-shared';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { Offer } from './offer';
import { OverflowDirective } from './overflow.directive';
import { Purchase } from './purchase';
import { Choice, Row, variantRows } from './variant-rows';

/** Pictures that a short row shows. With as many it leads on to their names. */
const COMPACT_PICTURE_COUNT = 5;

/** What else there is of a product: colours, sizes, packings. A tap switches to it in place. */
@Component({
  selector: 'app-variant-rows',
  imports: [AppSharedModule, LazyImageDirective, OverflowDirective],
  templateUrl: './variant-rows.component.html',
  styleUrl: './variant-rows.component.css',
  host: { '[class.short]': 'isCompact' },
})
export class VariantRowsComponent {
  @Input({ required: true }) purchase!: Purchase;
  /** Each row takes one line, and an arrow leads to the rest. */
  @Input({ transform: booleanAttribute }) isCompact = false;
  @Output() readonly more = new EventEmitter<void>();

  readonly info = ClientInfo.instance;

  private described?: Offer;
  private known: Row[] = [];

  get rows(): Row[] {
    const { offer } = this.purchase;
    if (offer !== this.described) this.known = this.describe(offer!);
    this.described = offer;
    return this.known;
  }

  /** Of what is sold out a page only shows the ways to something else. */
  private describe(offer: Offer): Row[] {
    const rows = variantRows(offer);
    return this.isCompact && !offer.product.base.display ? rows.filter(({ choices }) => choices.length > 1) : rows;
  }

  isShown({ productId }: Choice): boolean {
    return productId === this.purchase.product.base.id;
  }

  /** The chosen one is always in sight. */
  visibleChoices({ choices }: Row): Choice[] {
    if (!this.isCompact || !choices[0].picture) return choices;
    const first = choices.slice(0, COMPACT_PICTURE_COUNT);
    const chosen = choices.find((choice) => this.isShown(choice));
    return !chosen || first.includes(chosen) ? first : [chosen, ...first.slice(0, -1)];
  }

  hasMore({ choices }: Row): boolean {
    return this.isCompact && !!choices[0].picture && choices.length >= COMPACT_PICTURE_COUNT;
  }

  /** Texts of a short row scroll in one line; packages have room, since they are few. */
  isSingleLine({ name, choices }: Row): boolean {
    return this.isCompact && !choices[0].picture && name !== 'packageProducts';
  }

  /** Packings have no names of their own, and are counted. */
  altOf({ name, choices }: Row, choice: Choice): string {
    const text = choice.text.zvtranslate();
    return name === 'packingWay' ? `${text} ${choices.indexOf(choice) + 1}` : text;
  }

  nameOf({ name, choices }: Row): string | undefined {
    const isNamed = name === 'collectives' || name === 'pwSpecs';
    return isNamed ? choices.find((choice) => this.isShown(choice))?.text : undefined;
  }
}
