import { inject, Injectable, OnDestroy } from '@angular/core';
import Big from 'big.js';
import { catchError, EMPTY, finalize, firstValueFrom, forkJoin, map, Observable, of, Subject, switchMap } from 'rxjs';
import { HttpError, rejectEmpty } from '../../core/http/http-error';
import { CartInfoResult, CartLine, CartProductResult, CartStatistic } from '../../core/records/cart';
import { ShoppingCartRest } from '../../core/rest/shopping-cart-rest';
import { ClientInfo } from '../../core/session/client-info';
import { SessionWatcher } from '../../core/session/session-watcher.service';
import { setAndStoreVisitorId } from '../../core/session/store-session-values';
import { StorageService } from '../../core/storage/storage.service';
import { ToastHelper } from '../../core/toast-helper';
import { waitForNetwork } from '../../platform/network';
import { LatestRequest } from '../../shared/request-guards';
import { LoadReason, StaleDataPolicy } from '../../shared/stale-data-policy';
import { CartSelection } from './cart-selection.service';
import { CartView, isFiltered, unfilteredView } from './cart-view';
import { CartResponses, LastCart } from './last-cart.service';
import type { RepackedLine } from './lines/product-list-cart.component';
import { normalizeLines, reuseUnchangedLines } from './rules/loaded-lines';

/** Both answers count the whole cart: what the shop leaves out of the sums stands beside the lines. */
const together = ({ info, page }: CartResponses): CartResponses => {
  const { totalQty, allZvCartIds } = page;
  return { info: info.showState ? { totalQty, allZvCartIds, ...info } : info, page };
};

/** The cart as a page shows it. Of several loads the newest counts, and all that it brings changes at once. */
@Injectable()
export class CartContent implements OnDestroy {
  view = unfilteredView;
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
  error?: HttpError;
  /** On the way to the checkout: a second tap would order the gift twice. */
  isOpeningCheckout = false;
  /** Says whether the whole cart has arrived or only its sums. */
  readonly loaded$ = new Subject<'cart' | 'sums'>();

  /** The newest load has ended: says whether what stands there counts. */
  private readonly ended$ = new Subject<boolean>();
  private readonly ticks = inject(CartSelection);
  private readonly rest = inject(ShoppingCartRest);
  private readonly storage = inject(StorageService);
  private readonly toasts = inject(ToastHelper);
  private readonly last = inject(LastCart);
  private readonly session = ClientInfo.instance;
  private readonly who = inject(SessionWatcher);
  private readonly standing = new StaleDataPolicy();
  private readonly newest = new LatestRequest();
  private readonly newestSums = new LatestRequest();
  private readonly newestRestricted = new LatestRequest();

  constructor() {
    const known = this.last.find(this.asker);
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
    this.loaded$.complete();
    this.ended$.complete();
  }

  /** Goes on with other lines of the cart. */
  changeView(view: Partial<CartView>): void {
    this.view = { ...this.view, ...view };
    this.giftCartId = undefined;
    this.load('replace', true);
  }

  /** Somebody else is asking, or in another currency: what is on screen is no longer true. */
  reloadForSession(): void {
    this.info = this.page = this.statistic = undefined;
    this.products = [];
    this.view = unfilteredView;
    this.giftCartId = undefined;
    this.load('session-changed');
  }

  /** Back to the whole cart, with all its lines ticked. */
  showAll(): void {
    this.view = unfilteredView;
    this.giftCartId = undefined;
    this.ticks.selectAll();
    this.load('replace');
  }

  /** Something has come into the cart that was empty: nobody is told so any longer. */
  dropOutdatedEmptyCart(): void {
    if (!this.total && this.session.cartNum) this.info = undefined;
  }

  /** She has changed it on another page. */
  dropIfReloadFails(): void {
    this.standing.dropIfReloadFails();
  }

  /**
   * Whoever asked for the same comes back to where she was, further pages included.
   * @param keepChecked the ticks stay as they are; else lines that have come since are ticked
   * @param fromTop begins with the first page all the same
   */
  load(why: LoadReason, keepChecked = false, fromTop = false): void {
    // while the customer signs in again nobody's cart takes the place of hers
    if (this.who.isChanging && this.session.expiredCustomerId !== undefined) return;
    this.standing.onLoadStart(why);
    this.dropOutdatedEmptyCart();
    this.ticks.adoptVisitorSelection();
    this.newestSums.cancel();
    this.loading = true;
    this.loadingMore = false;
    this.error = undefined;
    const sent = this.ticks.ids;
    const { key } = this.who;
    const goBackCart = (!fromTop && (why === 'refresh' || why === 'invalidated')) || undefined;
    const page = goBackCart ? (this.page?.zvPageData?.page ?? 1) : 1;
    const answers = waitForNetwork(() => this.visitor()).pipe(
      switchMap(() =>
        forkJoin({
          info: this.rest.getCartInfo({ ...this.request, inStock: this.view.inStock }).pipe(rejectEmpty()),
          page: this.askPage(page, goBackCart).pipe(rejectEmpty()),
        }),
      ),
      map(together),
    );
    this.newest.switchTo(answers).subscribe({
      next: (answers) => {
        this.loading = false;
        // a page out of sight asks anew when it is next seen: what was for somebody else must not count until then
        const isForNow = key === this.who.key;
        // the further page that she stood on has gone
        const hasGone = page > 1 && answers.info.showState && !answers.page.zvPageData?.datas?.length;
        if (isForNow && hasGone) return this.load(why, keepChecked, true);
        if (isForNow) this.arrived(answers, keepChecked, sent);
        if (this.loading) return;
        if (isForNow) this.standing.onLoadSuccess();
        this.ended$.next(isForNow);
      },
      error: (failure: HttpError) => {
        this.loading = false;
        if (!this.standing.onLoadError(failure) || !this.info) this.error = failure;
        this.ended$.next(!this.error);
      },
    });
  }

  /** Waits for what is on its way. Answers whether what stands there counts. */
  async whenLoaded(): Promise<boolean> {
    return this.loading ? firstValueFrom(this.ended$, { defaultValue: false }) : !this.error;
  }

  /** Answers false when the next lines didn't come: they are asked for again. */
  loadZvNextProduct(): Promise<boolean> {
    const { page, products } = this;
    this.loadingMore = true;
    const next = this.newest.switchTo(this.askPage((page?.zvPageData?.page ?? 1) + 1)).pipe(
      this.toasts.rejectEmptyWithToast(),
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
  async loadAllSelected(): Promise<CartLine[] | undefined> {
    while (await this.whenLoaded()) {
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
  fetchStatistic(): Observable<CartStatistic> {
    return this.rest.getCartStatistic({ ...this.request, giftCartId: this.giftCartId }).pipe(rejectEmpty());
  }

  /** Only the sums have changed. */
  loadCartStatis(): void {
    this.newestSums.switchTo(this.fetchStatistic().pipe(catchError(() => EMPTY))).subscribe((statistic) => {
      this.statistic = statistic;
      this.loaded$.next('sums');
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
  clearLastCart(): void {
    this.last.clear();
  }

  setLine(id: number, changes: Partial<CartLine>): void {
    this.products = this.products.map((line) => (line.id === id ? { ...line, ...changes } : line));
  }

  /** By its product: a sign-in gives the lines new ids. */
  findLine(productId: number): CartLine | undefined {
    return this.products.find(({ base }) => base.id === productId);
  }

  clickCheck(line: number): void {
    this.ticks.toggle(line);
    this.giftCartId = undefined;
    this.setCheckAllState();
    this.load('invalidated', true);
  }

  clickCheckAll(): void {
    this.ticks.toggleAll(!this.isCheckAll);
    this.giftCartId = undefined;
    this.setCheckAllState();
    this.load('invalidated');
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
    return this.rest.getCartProduct(request).pipe(map(normalizeLines));
  }

  /** Who has no cart yet gets the id under which the shop will keep one. */
  private visitor(): Observable<unknown> {
    if (this.session.getCartCustomerId() != null) return of(undefined);
    return this.rest.cookieCustomerId().pipe(map(({ message }) => setAndStoreVisitorId(this.storage, Number(message))));
  }

  private arrived(answers: CartResponses, keepChecked: boolean, sent: number[] | undefined): void {
    const { info } = answers;
    // the last line of this kind has gone
    if (info.showState && info.productQty === 0 && this.view.tab !== 'All') return this.showAll();
    if (!info.showState) this.view = unfilteredView;
    if (!keepChecked) this.ticks.syncWithCart(info.allZvCartIds ?? []);
    if (!isFiltered(this.view)) this.last.save(answers, this.asker);
    this.show(answers);
    this.session.cartNum = this.total;
    this.session.batchDiscount = info.batchDiscount ?? 0;
    this.loadRestricted();
    this.loaded$.next('cart');
    // lines that came from elsewhere are ticked now, but not in these sums
    if (sent && this.ticks.ids?.some((id) => !sent.includes(id))) this.loadCartStatis();
  }

  private show({ info, page }: CartResponses): void {
    this.info = info;
    this.page = page;
    this.statistic = info.statistic;
    this.products = reuseUnchangedLines(this.products, page.zvPageData?.datas ?? []);
    this.setCheckAllState();
  }

  private setCheckAllState(): void {
    const lines = this.info?.allZvCartIds?.filter((id) => id !== this.giftCartId) ?? [];
    this.isCheckAll = this.ticks.hasAll(lines);
  }

  private loadRestricted(): void {
    const request = this.rest.getSensitiveProductIds(this.session.getCartCustomerId()).pipe(catchError(() => EMPTY));
    this.newestRestricted.switchTo(request).subscribe((ids) => (this.sensitiveProductIds = ids));
  }
}
