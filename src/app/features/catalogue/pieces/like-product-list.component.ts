import { booleanAttribute, Component, DestroyRef, EventEmitter, inject, Input, OnInit, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { ProductCard } from '../../../core/records/product-card';
import { PageData } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { TrackPosition } from '../../../core/tracking/codes';
import { followAsker } from '../../../shared/follow-asker';
import { ListFootComponent } from '../../../shared/list-foot/list-foot.component';
import { ListPager, Page } from '../../../shared/list-pager';
import { ProductBonesComponent } from './product-bones.component';
import { RecommendProductComponent } from './recommend-product.component';

/** More than anybody looks through, and few enough for a small phone. */
const MAX_ITEMS = 500;

/**
 * What this customer may also like, page by page without end. It stands in the scrolled content of a page, under the
 * page's own heading, and begins when it is made: for another category make a new one.
 */
@Component({
  selector: 'app-like-product-list',
  imports: [ListFootComponent, ProductBonesComponent, RecommendProductComponent],
  template: `
    <!-- one block for each page: what is loaded later leaves the cards above alone -->
    @for (block of pager.rows; track block) {
      <app-recommend-product
        [productList]="block"
        [stream]="alsolike"
        [kind]="isLike ? 'like' : 'likeFull'"
        [isCart]="showPop"
        [position]="position"
        (clickAddCart)="clickAddCart.emit()"
      />
    }
    <zv-list-foot [pager]="pager"><app-product-bones /></zv-list-foot>
  `,
  styles: `
    :host {
      display: block;
    }
    app-recommend-product {
      margin-bottom: var(--zv-2);
    }
  `,
})
export class LikeProductListComponent implements OnInit {
  /** Products of one recommendation category; 0 stands for all. */
  @Input() categoryId = 0;
  /** Short cards, without stock warnings and sizes. */
  @Input({ transform: booleanAttribute }) isLike = false;
  /** Confirms an add with a toast, where no cart icon is in sight. */
  @Input({ transform: booleanAttribute }) showPop = false;

  /** A product has come into the cart. */
  @Output() readonly clickAddCart = new EventEmitter<void>();

  /** All products so far. */
  readonly alsolike: ProductCard[] = [];
  readonly position = TrackPosition.youmayalsolikeHOME;
  readonly pager = new ListPager((page) =>
    this.productRest.alsolike(page, this.categoryId).pipe(
      takeUntilDestroyed(this.destroyed),
      map((answer) => this.place(answer)),
    ),
  );

  private readonly productRest = inject(ProductRest);
  private readonly destroyed = inject(DestroyRef);
  private readonly ids = new Set<number>();
  /** The last product of an odd page waits for the next one, so that no gap is left beside it. */
  private remainingProduct: ProductCard[] = [];

  constructor() {
    followAsker(() => this.restart());
  }

  ngOnInit(): void {
    this.pager.next();
  }

  private restart(): void {
    this.ids.clear();
    this.alsolike.length = 0;
    this.remainingProduct = [];
    this.pager.restart();
  }

  /** The ranking changes while customers scroll, so the shop may send a product again. */
  private place(answer: PageData<ProductCard> | null): Page<ProductCard[]> {
    const fresh = (answer?.datas ?? []).filter(({ base }) => !this.ids.has(base.id) && this.ids.add(base.id));
    const last = !fresh.length || this.ids.size >= answer!.total || this.ids.size >= MAX_ITEMS;
    const block = [...this.remainingProduct, ...fresh];
    this.remainingProduct = !last && block.length % 2 ? block.splice(-1) : [];
    this.alsolike.push(...block);
    return { rows: block.length ? [block] : [], last };
  }
}
