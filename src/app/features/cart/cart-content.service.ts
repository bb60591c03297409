import { inject, Injectable, OnDestroy } from '@angular/core';
import Big from 'big.js';
import { catchError, EMPTY, finalize, firstValueFrom, forkJoin, map, Observable, of, Subject, switchMap } from 'rxjs';
import { filled, HttpError } from '../../core/http/http-error';
import { CartInfoResult, CartLine, CartProductResult, CartStatistic } from '../../core/records/cart';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { Asker } from '../../core/session/asker.service';
import { ClientInfo } from '../../core/session/client-info';
import { keepVisitor } from '../../core/session/keep';
import { StorageService } from '../../core/storage/storage.service';
import { ToastHelper } from '../../core/toast-helper';
import { onceOnline } from '../../platform/network';
import { Latest } from '../../shared/latest';
import { Standing, Why } from '../../shared/standing';
import { CartTicks } from './cart-ticks.service';
import { CartView, isNarrow, wholeCart } from './cart-view';
import { Answers, LastCart } from './last-cart.service';
import type { RepackedLine } from './lines/product-list-cart.component';
import { readLines, reuse } from './rules/reuse';

/** Both answers count the whole cart: what the shop leaves out of the sums stands beside the lines. */
const together = ({ info, page }: Answers): Answers => {
  const { totalQty, allZvCartIds } = page;
  return { info: info.showState ? { totalQty, allZvCartIds, ...info } : info, page };
};

/** The cart as a page shows it. Of several loads the newest counts, and all that it brings changes at once. */
@Injectable()
export class CartContent implements OnDestroy {
  view = wholeCart;
  /** Absent until the shop has answered. */
  info?: CartInfoResult;
  page?: CartProductResult;
  /** Sums of the ticked lines. */
  statistic?: CartStatistic;
  /** The lines loaded so far. */
  products: CartLine[] = [];
  /** Products that not every carrier takes. */
  sensitiveProductIds: number[] = [];
  /** The line of the free gift, which no list shows. */
  giftCartId?: number;
  isCheckAll = true;

  loading = false;
  loadingMore = false;
  failure?: HttpError;
  /** On the way to the checkout: a second tap would order the gift twice. */
  isLeaving = false;
  /** Says whether the whole cart has arrived or only its sums. */
  readonly arrived$ = new Subject<'cart' | 'sums'>();

  /** The newest load has ended: says whether what stands there counts. */
  private readonly ended$ = new Subject<boolean>();
  private readonly ticks = inject(CartTicks);
  private readonly rest = inject(ShoppingCartRest);
  private readonly storage = inject(StorageService);
  private readonly toasts = inject(ToastHelper);
  private readonly last = inject(LastCart);
  private readonly session = ClientInfo.instance;
  private readonly who = inject(Asker);
  private readonly standing = new Standing();
  private readonly newest = new Latest();
  private readonly newestSums = new Latest();
  private readonly newestRestricted = new Latest();

  constructor() {
    const known = this.last.for(this.asker);
    if (known) this.show(known);
  }

  /** Lines in the cart, whatever the customer looks at. */
  get total(): number {
    return this.info?.totalQty ?? 0;
  }

  get hasNextPage(): boolean {
    const { page = 1, size = 0, total = 0 } = this.page?.zvPageData ?? {};
    return total > page * size;
  }

  ngOnDestroy(): void {
    this.arrived$.complete();
    this.ended$.complete();
  }

  /** Goes on with other lines of the cart. */
  look(view: Partial<CartView>): void {
    this.view = { ...this.view, ...view };
    this.giftCartId = undefined;
    this.load('asked', true);
  }

  /** Somebody else is asking, or in another currency: what is on screen is no longer true. */
  startAnew(): void {
    this.info = this.page = this.statistic = undefined;
    this.products = [];
    this.view = wholeCart;
    this.giftCartId = undefined;
    this.load('somebody else');
  }

  /** Back to the whole cart, with all its lines ticked. */
  showAll(): void {
    this.view = wholeCart;
    this.giftCartId = undefined;
    this.ticks.forget();
    this.load('asked');
  }

  /** Something has come into the cart that was empty: nobody is told so any longer. */
  awaitFirst(): void {
    if (!this.total && this.session.cartNum) this.info = undefined;
  }

  /** She has changed it on another page. */
  outdate(): void {
    this.standing.outdate();
  }

  /**
   * Whoever asked for the same comes back to where she was, further pages included.
   * @param keepChecked the ticks stay as they are; else lines that have come since are ticked
   * @param fromTop begins with the first page all the same
   */
  load(why: Why, keepChecked = false, fromTop = false): void {
    // while the customer signs in again nobody's cart takes the place of hers
    if (this.who.isSettling && this.session.leftBy !== undefined) return;
    this.standing.ask(why);
    this.awaitFirst();
    this.ticks.takeOver();
    this.newestSums.drop();
    this.loading = true;
    this.loadingMore = false;
    this.failure = undefined;
    const sent = this.ticks.ids;
    const { key } = this.who;
    const goBackCart = (!fromTop && (why === 'in sight' || why === 'changed')) || undefined;
    const page = goBackCart ? (this.page?.zvPageData?.page ?? 1) : 1;
    const answers = onceOnline(() => this.visitor()).pipe(
      switchMap(() =>
        forkJoin({
          info: this.rest.getCartInfo({ ...this.request, inStock: this.view.inStock }).pipe(filled()),
          page: this.askPage(page, goBackCart).pipe(filled()),
        }),
      ),
      map(together),
    );
    this.newest.of(answers).subscribe({
      next: (answers) => {
        this.loading = false;
        // a page out of sight asks anew when it is next seen: what was for somebody else must not count until then
        const isForNow = key === this.who.key;
        // the further page that she stood on has gone
        const hasGone = page > 1 && answers.info.showState && !answers.page.zvPageData?.datas?.length;
        if (isForNow && hasGone) return this.load(why, keepChecked, true);
        if (isForNow) this.arrived(answers, keepChecked, sent);
        if (this.loading) return;
        if (isForNow) this.standing.came();
        this.ended$.next(isForNow);
      },
      error: (failure: HttpError) => {
        this.loading = false;
        if (!this.standing.outlasts(failure) || !this.info) this.failure = failure;
        this.ended$.next(!this.failure);
      },
    });
  }

  /** Waits for what is on its way. Answers whether what stands there counts. */
  async settled(): Promise<boolean> {
    return this.loading ? firstValueFrom(this.ended$, { defaultValue: false }) : !this.failure;
  }

  /** Answers false when the next lines didn't come: they are asked for again. */
  loadZvNextProduct(): Promise<boolean> {
    const { page, products } = this;
    this.loadingMore = true;
    const next = this.newest.of(this.askPage((page?.zvPageData?.page ?? 1) + 1)).pipe(
      this.toasts.unlessEmpty(),
      map((answer) => {
        this.page = answer;
        this.products = [...products, ...(answer.zvPageData?.datas ?? [])];
        return true;
      }),
      catchError(() => of(false)),
      finalize(() => (this.loadingMore = false)),
    );
    return firstValueFrom(next, { defaultValue: false });
  }

  /** The lines that show a tick, also those of pages to come; nothing when the shop doesn't answer. */
  async allTicked(): Promise<CartLine[] | undefined> {
    while (await this.settled()) {
      const { products, ticks } = this;
      const isLoaded = (id: number) => products.some((line) => line.id === id);
      if (!this.hasNextPage || ticks.ids?.every(isLoaded)) {
        return products.filter(({ id, cartDisabled }) => !cartDisabled && ticks.hasAll([id]));
      }
      // a newer load may have overtaken the next page
      if (!(await this.loadZvNextProduct()) && !this.loading) return undefined;
    }
    return undefined;
  }

  /** What the ticked lines come to now. */
  sums(): Observable<CartStatistic> {
    return this.rest.getCartStatistic({ ...this.request, giftCartId: this.giftCartId }).pipe(filled());
  }

  /** Only the sums have changed. */
  loadCartStatis(): void {
    this.newestSums.of(this.sums().pipe(catchError(() => EMPTY))).subscribe((statistic) => {
      this.statistic = statistic;
      this.arrived$.next('sums');
    });
  }

  /** The customer sees at once what the new packing costs, and then what the shop makes of it. */
  updatePackingFee({ line, hasFee, fee }: RepackedLine): void {
    this.setLine(line.id, { hasFee, fee });
    const { statistic } = this;
    const difference = Big(fee).minus(line.fee ?? 0);
    if (!statistic || difference.eq(0)) return;
    this.statistic = { ...statistic, needPayPrice: difference.plus(statistic.needPayPrice).toNumber() };
    this.loadCartStatis();
  }

  /** What was in the cart is being ordered. */
  forgetLast(): void {
    this.last.forget();
  }

  setLine(id: number, changes: Partial<CartLine>): void {
    this.products = this.products.map((line) => (line.id === id ? { ...line, ...changes } : line));
  }

  /** By its product: a sign-in gives the lines new ids. */
  lineOf(productId: number): CartLine | undefined {
    return this.products.find(({ base }) => base.id === productId);
  }

  clickCheck(line: number): void {
    this.ticks.toggle(line);
    this.giftCartId = undefined;
    this.setCheckAllState();
    this.load('changed', true);
  }

  clickCheckAll(): void {
    this.ticks.toggleAll(!this.isCheckAll);
    this.giftCartId = undefined;
    this.setCheckAllState();
    this.load('changed');
  }

  private get asker(): string {
    const { lang, currencyId } = this.session;
    return [this.session.getCartCustomerId(), lang, currencyId].join();
  }

  private get request() {
    const { tab: strProductType, category } = this.view;
    const { currencyId } = this.session;
    const customerId = this.session.getCartCustomerId();
    const checkedCartIds = this.ticks.ids ?? null;
    return { categoryId: category.id ?? null, currencyId, customerId, checkedCartIds, strProductType };
  }

  private askPage(page: number, goBackCart?: boolean): Observable<CartProductResult> {
    const { inStock } = this.view;
    const request = { ...this.request, inStock, page, selectedPage: 1, productType: null, goBackCart };
    return this.rest.getCartProduct(request).pipe(map(readLines));
  }

  /** Who has no cart yet gets the id under which the shop will keep one. */
  private visitor(): Observable<unknown> {
    if (this.session.getCartCustomerId() != null) return of(undefined);
    return this.rest.cookieCustomerId().pipe(map(({ message }) => keepVisitor(this.storage, Number(message))));
  }

  private arrived(answers: Answers, keepChecked: boolean, sent: number[] | undefined): void {
    const { info } = answers;
    // the last line of this kind has gone
    if (info.showState && info.productQty === 0 && this.view.tab !== 'All') return this.showAll();
    if (!info.showState) this.view = wholeCart;
    if (!keepChecked) this.ticks.match(info.allZvCartIds ?? []);
    if (!isNarrow(this.view)) this.last.keep(answers, this.asker);
    this.show(answers);
    this.session.cartNum = this.total;
    this.session.batchDiscount = info.batchDiscount ?? 0;
    this.loadRestricted();
    this.arrived$.next('cart');
    // lines that came from elsewhere are ticked now, but not in these sums
    if (sent && this.ticks.ids?.some((id) => !sent.includes(id))) this.loadCartStatis();
  }

  private show({ info, page }: Answers): void {
    this.info = info;
    this.page = page;
    this.statistic = info.statistic;
    this.products = reuse(this.products, page.zvPageData?.datas ?? []);
    this.setCheckAllState();
  }

  private setCheckAllState(): void {
    const lines = this.info?.allZvCartIds?.filter((id) => id !== this.giftCartId) ?? [];
    this.isCheckAll = this.ticks.hasAll(lines);
  }

  private loadRestricted(): void {
    const request = this.rest.getSensitiveProductIds(this.session.getCartCustomerId()).pipe(catchError(() => EMPTY));
    this.newestRestricted.of(request).subscribe((ids) => (this.sensitiveProductIds = ids));
  }
}
