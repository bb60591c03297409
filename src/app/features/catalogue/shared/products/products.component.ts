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

/** Pause between two steps, in which the app can react to touches. */
const RENDER_STEP_DELAY_MS = 16;

/**
 * A product list that loads while the customer scrolls. Place it in the scrolled content of a page. It reloads when the
 * session changes, and shows errors and an empty list.
 *
 * `openTapped`, `addTapped` and `sizesRequested` emit on a tap. A page that listens to one of them handles that tap itself.
 */
@Component({
  selector: 'app-products',
  imports: [AppSharedModule, ListFootComponent, ProductSkeletonComponent, ProductsBlockComponent, RowSkeletonComponent],
  templateUrl: './products.component.html',
  styleUrl: './products.component.css',
})
export class ProductsComponent<T extends object> implements OnInit, DoCheck, OnDestroy {
  @Input({ required: true }) pager!: ListPager<T>;
  @Input({ transform: booleanAttribute }) isGrid = false;
  /** Decides which details of the products are shown. */
  @Input() kind: ListKind = 'account';
  /** Adds a checkbox to each row. */
  @Input() selection?: RowSelection<T>;
  /** Returns the heading of a row. Rows with the same heading must be neighbours. */
  @Input() headingOf?: (row: T) => string;
  @Input() rankOf?: (product: ProductCard) => number | undefined;
  /** Ignores the customer discount. */
  @Input({ transform: booleanAttribute }) usePriceNow = false;
  @Input({ transform: booleanAttribute }) hideFindSimilar = false;
  /** Confirms adding to the cart with a toast. For pages without a cart icon. */
  @Input({ transform: booleanAttribute }) confirmByToast = false;
  /** Where the customer came from, for tracking. */
  @Input() position?: TrackPosition;
  /** Set it to an empty text if the page has its own message. */
  @Input() emptyText = 'Oops, seems there is no product';
  @Input() endText = 'No more products.';

  @Output() readonly openTapped = new EventEmitter<T>();
  @Output() readonly addTapped = new EventEmitter<T>();
  @Output() readonly sizesRequested = new EventEmitter<T>();

  readonly blocks = new Blocks<T>();

  @ContentChildren(RowPartDirective) parts!: QueryList<RowPartDirective<T>>;

  private readonly actions = inject(ProductActions);
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly navCtrl = inject(NavController);
  private readonly zone = inject(NgZone);
  private stepTimer?: ReturnType<typeof setTimeout>;

  constructor() {
    onSessionChange(() => this.pager.reload('session-changed'));
  }

  ngOnInit(): void {
    if (!this.pager.page && !this.pager.loading) this.pager.next();
  }

  ngDoCheck(): void {
    this.blocks.update(this.pager.rows, this.isGrid, this.pager.isComplete);
    this.scheduleStep();
  }

  ngOnDestroy(): void {
    this.pager.cancel();
    clearTimeout(this.stepTimer);
  }

  /** Renders new rows and destroys removed blocks in steps. The last step updates the whole page. */
  private scheduleStep(): void {
    if (!this.blocks.hasPendingSteps || this.stepTimer) return;
    const runStep = () => {
      this.stepTimer = undefined;
      this.blocks.runStep();
      if (!this.blocks.hasPendingSteps) return this.zone.run(() => this.changeDetector.markForCheck());
      this.changeDetector.detectChanges();
      this.scheduleStep();
    };
    this.zone.runOutsideAngular(() => (this.stepTimer = setTimeout(runStep, RENDER_STEP_DELAY_MS)));
  }

  get isFiltered(): boolean {
    const { text, category } = this.pager.query as Partial<ItemQuery>;
    return !!(text || category?.id);
  }

  /** Returns the product of a row, or undefined for an advertisement. */
  cardOf(row: T): ProductCard | undefined {
    const card = cardOf(row as object as CardRecord);
    return card.base && card;
  }

  /** Whether the record that contains the product marks it as free. */
  isFree(row: T): boolean {
    return !!(row as { isFreeProduct?: boolean }).isFreeProduct;
  }

  templateFor(name: RowPartDirective<T>['part']): TemplateRef<{ $implicit: T }> | undefined {
    return this.parts.find(({ part }) => part === name)?.template;
  }

  /** Returns the heading above a row, or undefined if the row before has the same heading. */
  headingAt(index: number): string | undefined {
    const { rows } = this.pager;
    // a removed block may still contain rows that are no longer in the list
    if (!rows[index]) return undefined;
    const heading = this.headingOf?.(rows[index]);
    return index && heading === this.headingOf?.(rows[index - 1]) ? undefined : heading;
  }

  onProductClick(row: T): void {
    if (this.openTapped.observed) this.openTapped.emit(row);
    else this.actions.open(this.cardOf(row)!, this.position);
  }

  onAddClick(row: T): void {
    if (this.addTapped.observed) this.addTapped.emit(row);
    else this.actions.addToCart(this.cardOf(row)!, { confirmByToast: this.confirmByToast });
  }

  onSizesClick(row: T): void {
    if (this.sizesRequested.observed) this.sizesRequested.emit(row);
    else void this.actions.openQuickView(this.cardOf(row)!, { confirmByToast: this.confirmByToast });
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('/tabs/home');
  }
}
