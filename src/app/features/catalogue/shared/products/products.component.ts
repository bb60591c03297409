import {
  booleanAttribute,
  ChangeDetectorRef,
  Component,
  ContentChildren,
  DoCheck,
  EventEmitter,
  inject,
  Input,
  NgZone,
  OnDestroy,
  OnInit,
  Output,
  QueryList,
  TemplateRef,
} from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ProductCard } from '../../../../core/records/product-card';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ListFootComponent } from '../../../../shared/list-foot/list-foot.component';
import { ListPager } from '../../../../shared/list-pager';
import { onSessionChange } from '../../../../shared/on-session-change';
import { cardOf, CardRecord } from '../../../../shared/product-cards';
import { RowSelection } from '../../../../shared/ticks/row-selection';
import { ProductActions } from '../product-actions.service';
import { ListKind } from '../product-facts';
import { ProductSkeletonComponent } from '../product-skeleton.component';
import { RowSkeletonComponent } from '../row-skeleton.component';
import { Blocks } from './blocks';
import { ItemQuery } from './product-pager';
import { ProductsBlockComponent } from './products-block.component';
import { RowPartDirective } from './row-part.directive';

/** Milliseconds that are the finger's between two steps of drawing. */
const DRAW_STEP_DELAY_MS = 16;

/**
 * A list of products from its first page to its end, in rows or as cards in two columns. It stands in the page's content and
 * loads by itself, anew for another customer, language or currency; it says when it is empty or has failed. A tap opens the
 * product, the cart button adds it: a page that listens to `opened`, `added` or `sizes` decides for itself.
 */
@Component({
  selector: 'app-products',
  imports: [AppSharedModule, ListFootComponent, ProductSkeletonComponent, ProductsBlockComponent, RowSkeletonComponent],
  templateUrl: './products.component.html',
  styleUrl: './products.component.css',
})
export class ProductsComponent<T extends object> implements OnInit, DoCheck, OnDestroy {
  @Input({ required: true }) pager!: ListPager<T>;
  /** Cards in two columns. */
  @Input({ transform: booleanAttribute }) isGrid = false;
  @Input() kind: ListKind = 'account';
  /** Puts a box before each row. */
  @Input() selection?: RowSelection<T>;
  /** Rows with the same heading stand together under it: the day, for example. They must come in this order. */
  @Input() headingOf?: (row: T) => string;
  /** Place in a best-seller list. */
  @Input() rankOf?: (product: ProductCard) => number | undefined;
  /** The price counts without the customer's batch discount: lists of replacements. */
  @Input({ transform: booleanAttribute }) usePriceNow = false;
  /** The list shows similar things already: its products don't offer to find some. */
  @Input({ transform: booleanAttribute }) hideFindSimilar = false;
  /** Confirms adding to the cart with a toast, where no cart icon is in sight. */
  @Input({ transform: booleanAttribute }) byToast = false;
  /** Where the customer came from: travels on to the product page. */
  @Input() position?: TrackPosition;
  /** False where the page itself loads the list anew for another customer. */
  @Input() reloadsOnSessionChange = true;
  /** Stands in place of an empty list. A page that has more to say leaves it out. */
  @Input() emptyText = 'Oops, seems there is no product';
  /** Stands at the end of the list. */
  @Input() endText = 'No more products.';

  @Output() readonly opened = new EventEmitter<T>();
  @Output() readonly added = new EventEmitter<T>();
  @Output() readonly sizesRequested = new EventEmitter<T>();

  readonly blocks = new Blocks<T>();

  @ContentChildren(RowPartDirective) parts!: QueryList<RowPartDirective<T>>;

  private readonly actions = inject(ProductActions);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly navCtrl = inject(NavController);
  private readonly zone = inject(NgZone);
  private nextStep?: ReturnType<typeof setTimeout>;

  constructor() {
    onSessionChange(() => this.reloadsOnSessionChange && this.pager.reload('session-changed'));
  }

  ngOnInit(): void {
    if (!this.pager.page && !this.pager.loading) this.pager.next();
  }

  ngDoCheck(): void {
    this.blocks.update(this.pager.rows, this.isGrid, this.pager.isComplete);
    this.goOn();
  }

  ngOnDestroy(): void {
    this.pager.cancel();
    clearTimeout(this.nextStep);
  }

  /** Step by step. Only the list itself is refreshed, until the page hears of the end. */
  private goOn(): void {
    if (!this.blocks.isBusy || this.nextStep) return;
    const step = () => {
      this.nextStep = undefined;
      this.blocks.step();
      if (!this.blocks.isBusy) return this.zone.run(() => this.changes.markForCheck());
      this.changes.detectChanges();
      this.goOn();
    };
    this.zone.runOutsideAngular(() => (this.nextStep = setTimeout(step, DRAW_STEP_DELAY_MS)));
  }

  /** A search or a category has left nothing. */
  get isNarrowed(): boolean {
    const { text, category } = this.pager.query as Partial<ItemQuery>;
    return !!(text || category?.id);
  }

  /** Nothing for an advertisement, which the page draws itself. */
  cardOf(row: T): ProductCard | undefined {
    const card = cardOf(row as object as CardRecord);
    return card.base && card;
  }

  /** A record may say so of its product. */
  isFree(row: T): boolean {
    return !!(row as { isFreeProduct?: boolean }).isFreeProduct;
  }

  part(name: RowPartDirective<T>['part']): TemplateRef<{ $implicit: T }> | undefined {
    return this.parts.find(({ part }) => part === name)?.template;
  }

  /** The heading over this row, if it is the first of its kind. */
  headingAt(at: number): string | undefined {
    const { rows } = this.pager;
    // rows that are on their way off the page have no place any more
    if (!rows[at]) return undefined;
    const head = this.headingOf?.(rows[at]);
    return at && head === this.headingOf?.(rows[at - 1]) ? undefined : head;
  }

  open(row: T): void {
    if (this.opened.observed) this.opened.emit(row);
    else this.actions.open(this.cardOf(row)!, this.position);
  }

  add(row: T): void {
    if (this.added.observed) this.added.emit(row);
    else this.actions.add(this.cardOf(row)!, { byToast: this.byToast });
  }

  showSizes(row: T): void {
    if (this.sizesRequested.observed) this.sizesRequested.emit(row);
    else void this.actions.quickView(this.cardOf(row)!, { byToast: this.byToast });
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }
}
