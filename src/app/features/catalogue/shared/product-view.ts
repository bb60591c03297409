import { ChangeDetectorRef, Directive, DoCheck, EventEmitter, inject, Input, Output } from '@angular/core';
import { plainText } from '../../../core/html';
import { dictionaryRevision } from '../../../core/i18n/translate';
import { ProductCard } from '../../../core/records/product-card';
import { Currency } from '../../../core/records/session';
import { ClientInfo } from '../../../core/session/client-info';
import { AddToCartService } from '../../../shared/cart/add-to-cart.service';
import { describeProduct, ListKind, ProductFacts } from './product-facts';

/**
 * What a card and a row have in common. A list may show a thousand of them, so none is drawn anew before something that
 * it shows has changed: its product, its way into the cart, the customer, the language with its texts, the currency or the
 * batch discount.
 */
@Directive({ host: { role: 'group', '[attr.aria-label]': 'name' } })
export abstract class ProductView<P extends ProductCard = ProductCard> implements DoCheck {
  @Input({ required: true }) product!: P;
  @Input() kind: ListKind = 'grid';
  /** Place in a best-seller list. */
  @Input() rank?: number;
  /** The price counts without the customer's batch discount: lists of replacements. */
  @Input() usePriceNow = false;
  /** The list shows similar things already: there is no way to find some. */
  @Input() hideFindSimilar = false;

  @Output() readonly opened = new EventEmitter<ProductCard>();
  @Output() readonly added = new EventEmitter<ProductCard>();
  /** "See Size & Color Options" */
  @Output() readonly sizesRequested = new EventEmitter<ProductCard>();

  facts!: ProductFacts;
  /** Without it nobody hears what its buttons belong to. */
  name = '';
  /** Of the price: the customer may have chosen another one, and the list that follows is still on its way. */
  currency!: Currency;

  /** Rows have room for the former price. */
  protected readonly isRow: boolean = false;
  private readonly cart = inject(AddToCartService);
  private readonly changes = inject(ChangeDetectorRef);
  private seen: unknown[] = [];

  get isAdding(): boolean {
    return this.cart.isAdding(this.product.base.id);
  }

  ngDoCheck(): void {
    const { lang, currency, batchDiscount, customer } = ClientInfo.instance;
    const { product, kind, usePriceNow, isAdding } = this;
    const session = [lang, dictionaryRevision(), currency, batchDiscount, customer];
    // an answer that was written into the product brought a price of its own
    const { price, hasWish, similarShow } = product;
    const now = [product, price, isAdding, hasWish, similarShow, kind, usePriceNow, ...session];
    if (now.every((value, i) => value === this.seen[i])) return;
    if (price !== this.seen[1]) this.currency = currency;
    if (product !== this.seen[0]) this.name = plainText(product.base.name);
    this.seen = now;
    this.facts = describeProduct(product, kind, { usePriceNow, isRow: this.isRow });
    this.changes.markForCheck();
  }
}
