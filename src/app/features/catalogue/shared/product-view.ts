import { ChangeDetectorRef, Directive, DoCheck, EventEmitter, inject, Input, Output } from '@angular/core';
import { plainText } from '../../../core/html';
import { dictionaryRevision } from '../../../core/i18n/translate';
import { ProductCard } from '../../../core/records/product-card';
import { Currency } from '../../../core/records/session';
import { ClientInfo } from '../../../core/session/client-info';
import { AddToCartService } from '../../../shared/cart/add-to-cart.service';
import { describeProduct, ListKind, ProductFacts } from './product-facts';

/**
 * Base class of product cards and rows. A list may have a thousand products, so each one is only rendered again after
 * a change.
 */
@Directive({ host: { role: 'group', '[attr.aria-label]': 'name' } })
export abstract class ProductView implements DoCheck {
  @Input({ required: true }) product!: ProductCard;
  /** Decides which details are shown. */
  @Input() kind: ListKind = 'grid';
  /** Rank in a best-seller list. */
  @Input() rank?: number;
  /** Ignores the customer discount. */
  @Input() usePriceNow = false;
  @Input() hideFindSimilar = false;

  @Output() readonly openTapped = new EventEmitter<ProductCard>();
  @Output() readonly addTapped = new EventEmitter<ProductCard>();
  /** Emits on a tap on "See Size & Color Options". */
  @Output() readonly sizesRequested = new EventEmitter<ProductCard>();

  facts!: ProductFacts;
  /** Label for screen readers, so that they announce to which product a button belongs. */
  name = '';
  /** Currency of the price. After a change, the old currency stays until the list has been reloaded. */
  currency!: Currency;

  protected readonly isRow: boolean = false;
  private readonly cart = inject(AddToCartService);
  private readonly changeDetector = inject(ChangeDetectorRef);
  /** Data that was rendered last. Starts with the product and its price. */
  private lastState: unknown[] = [];

  get isAdding(): boolean {
    return this.cart.isAdding(this.product.base.id);
  }

  /** Updates `facts` and renders the product again if its data or the session has changed. */
  ngDoCheck(): void {
    const { lang, currency, batchDiscount, customer } = ClientInfo.instance;
    const { product, kind, usePriceNow, isAdding } = this;
    const session = [lang, dictionaryRevision(), currency, batchDiscount, customer];
    // after a reload only the price is a new object: the product is updated in place
    const { price, hasWish, similarShow } = product;
    const state = [product, price, isAdding, hasWish, similarShow, kind, usePriceNow, ...session];
    if (state.every((value, i) => value === this.lastState[i])) return;
    if (price !== this.lastState[1]) this.currency = currency;
    if (product !== this.lastState[0]) this.name = plainText(product.base.name);
    this.lastState = state;
    this.facts = describeProduct(product, kind, { usePriceNow, isRow: this.isRow });
    this.changeDetector.markForCheck();
  }
}
