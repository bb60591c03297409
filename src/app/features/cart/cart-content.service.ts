import { inject, Injectable, OnDestroy } from '@angular/core';
import Big from 'big.js';
import {
  catchError,
  EMPTY,
  finalize,
  firstValueFrom,
  forkJoin,
  map,
  Observable,
  of,
  Subject,
  switchMap,
  tap,
} from 'rxjs';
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
import { CartFilters, isFiltered, noFilters } from './cart-filters';
import { CartSelection } from './cart-selection.service';
import { CartResponses, LastCart } from './last-cart.service';
import type { RepackedLine } from './lines/product-list-cart.component';
import { normalizeLines } from './rules/loaded-lines';

/** Adds the number and ids of all lines to `info` if only the list page has them, unless the cart is empty. */
const withLineIds = ({ info, page }: CartResponses): CartResponses => {
  const { totalQty, allZvCartIds } = page;
  return { info: info.showState ? { totalQty, allZvCartIds, ...info } : info, page };
};

/** Loads and holds the data of a cart page. A new load cancels the pending one. */
@Injectable()
export class CartContent implements OnDestroy {
  filters = noFilters;
  info?: CartInfoResult;
  /** The list page that was loaded last. */
  lastListPage?: CartProductResult;
  /** Totals of the selected lines. */
  statistic?: CartStatistic;
  /** Lines of all loaded list pages. */
  products: CartLine[] = [];
  /** Ids of products that only some carriers transport. */
  sensitiveProductIds: number[] = [];
  /** Cart line id of the free gift, which is not among the shown lines. */
  giftCartId?: number;
  /** Whether all lines are selected. */
  isCheckAll = true;

  loading = false;
  loadingMore = false;
  error?: HttpError;
  /** Whether a tap on "Checkout" is being handled. A second tap would order the gift twice. */
  isOpeningCheckout = false;
  /** Emits `cart` when the whole cart was loaded, `sums` when only `statistic` was. */
  readonly loaded$ = new Subject<'cart' | 'sums'>();

  /** Emits at the end of the latest load whether the data can be used. */
  private readonly loadEnded$ = new Subject<boolean>();
  private readonly selection = inject(CartSelection);
  private readonly rest = inject(ShoppingCartRest);
  private readonly storage = inject(StorageService);
  private readonly toasts = inject(ToastHelper);
  private readonly lastCart = inject(LastCart);
  private readonly session = ClientInfo.instance;
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly staleDataPolicy = new StaleDataPolicy();
  private readonly latestLoad = new LatestRequest();
  private readonly latestStatistic = new LatestRequest();
  private readonly latestSensitiveIds = new LatestRequest();

  constructor() {
    const storedCart = this.lastCart.find(this.sessionKey);
    if (storedCart) this.applyResponses(storedCart);
  }

  /** Number of lines in the cart, whatever the filters. */
  get total(): number {
    return this.info?.totalQty ?? 0;
  }

  get hasNextPage(): boolean {
    const { page = 1, size = 0, total = 0 } = this.lastListPage?.zvPageData ?? {};
    return total > page * size;
  }

  ngOnDestroy(): void {
    this.loaded$.complete();
    this.loadEnded$.complete();
  }

  /** Changes the filters and reloads the cart. */
  applyFilters(filters: Partial<CartFilters>): void {
    this.filters = { ...this.filters, ...filters };
    this.giftCartId = undefined;
    this.load('first-load', /* keepChecked */ true);
  }

  /** Reloads the cart for a new session or after an order. Removes the old data and the filters at once. */
  reloadForSession(): void {
    this.info = this.lastListPage = this.statistic = undefined;
    this.products = [];
    this.filters = noFilters;
    this.giftCartId = undefined;
    this.load('session-changed');
  }

  /** Removes the filters, selects all lines, and reloads the cart. */
  showAll(): void {
    this.filters = noFilters;
    this.giftCartId = undefined;
    this.selection.selectAll();
    this.load('first-load');
  }

  /** Removes the data of an empty cart if something was added since. */
  dropOutdatedEmptyCart(): void {
    if (!this.total && this.session.cartNum) this.info = undefined;
  }

  /** Makes the page show the error instead of the old cart if the next reload fails. */
  markOutdated(): void {
    this.staleDataPolicy.markOutdated();
  }

  /**
   * Loads and shows the cart. If that fails, shows the error, unless the old data is still valid. When the customer returns
   * (`refresh`) or has changed the cart (`invalidated`), loads as many list pages as before, to keep the scroll position.
   * @param keepChecked don't select lines that were added since the last load
   * @param fromTop load only the first list page in any case
   */
  load(reason: LoadReason, keepChecked = false, fromTop = false): void {
    // while an expired sign-in is being renewed, the response would be a visitor's cart
    if (this.sessionWatcher.isChanging && this.session.expiredCustomerId !== undefined) return;
    this.staleDataPolicy.onLoadStart(reason);
    this.dropOutdatedEmptyCart();
    this.selection.adoptVisitorSelection();
    this.latestStatistic.cancel();
    this.loading = true;
    this.loadingMore = false;
    this.error = undefined;
    const requestedIds = this.selection.ids;
    const { key } = this.sessionWatcher;
    const withEarlierPages = (!fromTop && (reason === 'refresh' || reason === 'invalidated')) || undefined;
    const page = withEarlierPages ? (this.lastListPage?.zvPageData?.page ?? 1) : 1;
    const responses = waitForNetwork(() => this.ensureVisitorId()).pipe(
      switchMap(() =>
        forkJoin({
          info: this.rest.getCartInfo({ ...this.commonParameters, inStock: this.filters.inStock }).pipe(rejectEmpty()),
          page: this.requestPage(page, withEarlierPages).pipe(rejectEmpty()),
        }),
      ),
      map(withLineIds),
    );
    this.latestLoad.switchTo(responses).subscribe({
      next: (responses) => {
        this.loading = false;
        // ignore the response after a session change, since the page will reload
        const isForThisSession = key === this.sessionWatcher.key;
        // the cart has fewer list pages now: load the first one
        const isPageGone = page > 1 && responses.info.showState && !responses.page.zvPageData?.datas?.length;
        if (isForThisSession && isPageGone) return this.load(reason, keepChecked, true);
        if (isForThisSession) this.onCartLoaded(responses, keepChecked, requestedIds);
        // the tab was empty, so `onCartLoaded()` has started another load
        if (this.loading) return;
        if (isForThisSession) this.staleDataPolicy.onLoadSuccess();
        this.loadEnded$.next(isForThisSession);
      },
      error: (error: HttpError) => {
        this.loading = false;
        if (!this.staleDataPolicy.onLoadError(error) || !this.info) this.error = error;
        this.loadEnded$.next(!this.error);
      },
    });
  }

  /** Waits for a pending load. Returns whether the cart's data can be used. */
  async whenLoaded(): Promise<boolean> {
    return this.loading ? firstValueFrom(this.loadEnded$, { defaultValue: false }) : !this.error;
  }

  /** Loads the next list page, and appends its lines. Returns false if that fails or a newer load cancels it. */
  loadZvNextProduct(): Promise<boolean> {
    const { lastListPage, products } = this;
    this.loadingMore = true;
    const next = this.latestLoad.switchTo(this.requestPage((lastListPage?.zvPageData?.page ?? 1) + 1)).pipe(
      this.toasts.rejectEmptyWithToast(),
      map((response) => {
        this.lastListPage = response;
        this.products = [...products, ...(response.zvPageData?.datas ?? [])];
        return true;
      }),
      catchError(() => of(false)),
      finalize(() => (this.loadingMore = false)),
    );
    return firstValueFrom(next, { defaultValue: false });
  }

  /**
   * Returns the selected lines that match the filters and can be bought. Waits for a pending load of the cart and, if
   * necessary, loads and shows more list pages. Returns undefined if a load fails.
   */
  async loadAllSelected(): Promise<CartLine[] | undefined> {
    while (await this.whenLoaded()) {
      const { products, selection } = this;
      const isLoaded = (id: number) => products.some((line) => line.id === id);
      if (!this.hasNextPage || selection.ids?.every(isLoaded)) {
        return products.filter(({ id, cartDisabled }) => !cartDisabled && selection.hasAll([id]));
      }
      // if a newer load has cancelled the request, wait for that load
      if (!(await this.loadZvNextProduct()) && !this.loading) return undefined;
    }
    return undefined;
  }

  fetchStatistic(): Observable<CartStatistic> {
    return this.rest.getCartStatistic({ ...this.commonParameters, giftCartId: this.giftCartId }).pipe(rejectEmpty());
  }

  /** Reloads the totals of the selected lines. If that fails, the old ones stay. */
  loadCartStatis(): void {
    this.latestStatistic.switchTo(this.fetchStatistic().pipe(catchError(() => EMPTY))).subscribe((statistic) => {
      // the tabs stay if the response has no new counts
      this.statistic = { checkedProductQtyMap: this.statistic?.checkedProductQtyMap, ...statistic };
      this.loaded$.next('sums');
    });
  }

  /** Shows the new packing fee of a line, adds the difference to the amount to pay at once, and reloads the totals. */
  updatePackingFee({ line, hasFee, fee }: RepackedLine): void {
    this.updateLine(line.id, { hasFee, fee });
    const { statistic } = this;
    const difference = Big(fee).minus(line.fee ?? 0);
    if (!statistic || difference.eq(0)) return;
    this.statistic = { ...statistic, needPayPrice: difference.plus(statistic.needPayPrice).toNumber() };
    this.loadCartStatis();
  }

  /** Removes the stored cart, so that a new cart page doesn't show it. */
  clearLastCart(): void {
    this.lastCart.clear();
  }

  /** Changes fields of a loaded line, only on the screen. */
  updateLine(id: number, changes: Partial<CartLine>): void {
    this.products = this.products.map((line) => (line.id === id ? { ...line, ...changes } : line));
  }

  /** Returns the loaded line of a product. Use it after a sign-in, which gives the lines new ids. */
  findLineByProduct(productId: number): CartLine | undefined {
    return this.products.find(({ base }) => base.id === productId);
  }

  /** Selects or deselects a line, and reloads the cart and its totals for the new selection. */
  clickCheck(lineId: number): void {
    this.selection.toggle(lineId);
    this.giftCartId = undefined;
    this.setCheckAllState();
    this.load('invalidated', /* keepChecked */ true);
  }

  /** Selects all lines, or none if all were selected, and reloads the cart with new totals. */
  clickCheckAll(): void {
    this.selection.setAllSelected(!this.isCheckAll);
    this.giftCartId = undefined;
    this.setCheckAllState();
    this.load('invalidated');
  }

  private get sessionKey(): string {
    const { lang, currencyId } = this.session;
    return [this.session.getCartCustomerId(), lang, currencyId].join();
  }

  /** Parameters that the requests for cart data share. `strProductType` is the chosen tab. */
  private get commonParameters() {
    const { tab: strProductType, category } = this.filters;
    const { currencyId } = this.session;
    const customerId = this.session.getCartCustomerId();
    const checkedCartIds = this.selection.ids ?? null;
    return { categoryId: category.id ?? null, currencyId, customerId, checkedCartIds, strProductType };
  }

  /** Requests a list page of the cart, or with `withEarlierPages` all list pages up to it. */
  private requestPage(page: number, withEarlierPages?: boolean): Observable<CartProductResult> {
    const { inStock } = this.filters;
    const request = {
      ...this.commonParameters,
      inStock,
      page,
      // for the lines of the second storefront, which this cart doesn't show
      selectedPage: 1,
      productType: null,
      goBackCart: withEarlierPages,
    };
    const { size } = (withEarlierPages && this.lastListPage?.zvPageData) || {};
    return this.rest.getCartProduct(request).pipe(
      // without new offers, the free gifts stay
      map((response) => response && { giftActivity: this.lastListPage?.giftActivity, ...normalizeLines(response) }),
      // the server may count the list pages in another way, and all earlier ones as one
      tap((response) => Object.assign(response?.zvPageData ?? {}, { page }, size && { size })),
    );
  }

  /** Requests and stores an id for a visitor who has none yet. Their cart needs it. */
  private ensureVisitorId(): Observable<unknown> {
    if (this.session.getCartCustomerId() != null) return of(undefined);
    return this.rest.cookieCustomerId().pipe(map(({ message }) => setAndStoreVisitorId(this.storage, Number(message))));
  }

  /**
   * Shows the loaded cart, and updates the selection, the customer discount and the number of lines in the session. Reloads
   * the totals if they lack lines that are selected now. If the chosen tab is empty, only calls `showAll()`, which selects
   * all lines and reloads the cart without filters.
   * @param keepChecked don't select lines that were added since the last load
   * @param requestedIds lines selected at the time of the request, undefined for all
   */
  private onCartLoaded(responses: CartResponses, keepChecked: boolean, requestedIds: number[] | undefined): void {
    const { info } = responses;
    if (info.showState && info.productQty === 0 && this.filters.tab !== 'All') return this.showAll();
    if (!info.showState) this.filters = noFilters;
    if (!keepChecked) this.selection.syncWithCart(info.allZvCartIds ?? []);
    if (!isFiltered(this.filters)) this.lastCart.save(responses, this.sessionKey);
    this.applyResponses(responses);
    this.session.cartNum = this.total;
    this.session.batchDiscount = info.batchDiscount ?? 0;
    this.loadSensitiveProductIds();
    this.loaded$.next('cart');
    // lines added on another screen are selected now, but missing in these totals
    if (requestedIds && this.selection.ids?.some((id) => !requestedIds.includes(id))) this.loadCartStatis();
  }

  /** Shows the cart of the responses. The selection stays. */
  private applyResponses({ info, page }: CartResponses): void {
    this.info = info;
    this.lastListPage = page;
    this.statistic = info.statistic;
    this.products = page.zvPageData?.datas ?? [];
    this.setCheckAllState();
  }

  /** Updates `isCheckAll`. Ignores the free gift. */
  private setCheckAllState(): void {
    const lineIds = this.info?.allZvCartIds?.filter((id) => id !== this.giftCartId) ?? [];
    this.isCheckAll = this.selection.hasAll(lineIds);
  }

  /** Reloads the ids of products that only some carriers transport. */
  private loadSensitiveProductIds(): void {
    const request = this.rest.getSensitiveProductIds(this.session.getCartCustomerId()).pipe(catchError(() => EMPTY));
    this.latestSensitiveIds.switchTo(request).subscribe((ids) => (this.sensitiveProductIds = ids));
  }
}
