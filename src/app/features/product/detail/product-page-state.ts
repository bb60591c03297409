import { inject, Injectable } from '@angular/core';
import { catchError, combineLatest, map, Observable, of, startWith, tap, timer } from 'rxjs';
import { emptyResponseError, HttpError } from '../../../core/http/http-error';
import { ProductDetailOtherResult, ProductDetailResult, ProductVariants } from '../../../core/records/product-detail';
import { ProductRest } from '../../../core/rest/product-rest';
import { AreaType } from '../../../core/search/area-type';
import { ToastHelper } from '../../../core/toast-helper';
import { TrackPosition } from '../../../core/tracking/codes';
import { RecordLoader } from '../../../shared/record-loader';
import { LatestRequest } from '../../../shared/request-guards';
import { LoadReason } from '../../../shared/stale-data-policy';
import { picturesOf, VariantRowName, withPromotionEnd } from '../../catalogue/shared/purchase/offer';
import { AddOptions, Purchase } from '../../catalogue/shared/purchase/purchase';
import { ProductPageQuery } from './product-page-query';
import { reportProductView } from './report-product-view';

/** Request codes of the variant rows: colours, packings, options and package sizes. */
const VARIANT_ROW_CODES: Record<VariantRowName, number> = {
  collectives: 0,
  packingWay: 1,
  pwSpecs: 2,
  packageProducts: 3,
};

/** Delay until outdated prices are requested again after an error. */
const PRICE_RETRY_DELAY_MS = 15_000;

/**
 * Data of a product page. When the customer chooses another variant, the old product stays until the new one has loaded
 * completely, so that the page never mixes data of two products.
 */
@Injectable()
export class ProductPageState extends Purchase {
  /** The second response: details, variants and feedback. Nothing can be bought until it has arrived. */
  detail?: ProductDetailOtherResult;
  hasFailed = false;
  /** Whether the server has responded, but with an error or without the product. Another attempt may not help. */
  isUnavailable = false;
  isVariantChosen = false;
  isPageHidden = false;
  /** Id of the discontinued product that this one replaces, or 0. */
  rePid = 0;
  /** Where the customer has opened the product. Tracked with "Add To Cart". */
  position?: TrackPosition;
  /** `PointTaskType` of a task that earns points if the customer stays on this page for some time. */
  pointType?: string;
  /** Called with the code of a product that may not be shown to this customer. */
  onForbidden?: (code: string) => void;

  readonly recommendations = new RecordLoader(() => this.rest.newDetailData(this.productId!));
  /** Shipping, photos of customers, rich text and sales rank. */
  readonly extras = new RecordLoader(() => this.rest.newDetailOtherData(this.productId!, this.categoryId));

  private readonly rest = inject(ProductRest);
  private readonly toasts = inject(ToastHelper);
  private readonly priceRetry = new LatestRequest();
  private productId?: number;
  /** The first response for the shown product: its name, prices and pictures. */
  private shownResponse?: ProductDetailResult;
  /** The customer's discount when the prices were loaded. */
  private pricesDiscount?: number;
  private currencyId = this.info.currencyId;
  /** Whether the product was loaded for another customer, language or currency. It is removed if the reload fails. */
  private isOfOldSession = false;

  get categoryId(): number | undefined {
    const { categoryId3, categoryId2 } = this.product.base;
    return categoryId3 || categoryId2;
  }

  /**
   * Stores the query parameters and loads the product. Shows `card` meanwhile. `replaceOrdeId` is the order that needs a
   * replacement.
   */
  init({ card, replaceOrdeId, ...query }: ProductPageQuery): void {
    Object.assign(this, query);
    if (card) {
      const pictures = picturesOf({ product: card });
      this.offer = { product: card, images: pictures, originalImges: pictures };
      this.qty = this.minQty;
    }
    this.replacements.orderId = replaceOrdeId;
    this.reload();
  }

  /** Reloads the product, and cancels a pending switch to another variant. */
  reload(): void {
    this.pendingVariantId = undefined;
    if (this.productId) this.loadVariant(this.productId);
  }

  /**
   * Reloads the product for a new customer, language or currency. If the currency has changed, first removes the product,
   * since its amounts are wrong.
   */
  reloadForSession(): void {
    if (this.currencyId !== this.info.currencyId) this.clearProduct();
    this.isOfOldSession = true;
    this.reload();
  }

  /** Loads the page's further sections: `recommendations` and `extras`. */
  loadSections(reason: LoadReason): void {
    this.recommendations.load(reason);
    this.extras.load(reason);
  }

  override reloadIfOutdated(): void {
    if (!this.isPageHidden) super.reloadIfOutdated();
  }

  private get hasOutdatedPrices(): boolean {
    return this.pricesDiscount !== this.info.batchDiscount;
  }

  /**
   * Whether the promotion has ended, or the session or the customer's discount has changed. False until the product has
   * loaded completely.
   */
  protected override get isOutdated(): boolean {
    return !!this.detail && (super.isOutdated || this.isOfOldSession || this.hasOutdatedPrices);
  }

  /** Whether "Add To Cart" has no effect. Also true until the product has loaded completely for the current session. */
  override get isBusy(): boolean {
    return super.isBusy || !this.detail || this.isOfOldSession;
  }

  /** Whether another variant is loading, or the page still shows the record from the product list. */
  override get isAboutToChange(): boolean {
    return super.isAboutToChange || !this.shownResponse;
  }

  /**
   * Adds the product to the cart, or to the replacements for an order. After a success, reloads the product if it is
   * outdated, and resets the quantity if the customer's discount has changed.
   */
  override add(options: AddOptions = {}): void {
    const { qty } = this;
    const onSuccess = () => {
      options.onSuccess?.();
      if (this.hasOutdatedPrices && this.qty === qty) this.qty = this.minQty;
      this.reloadIfOutdated();
    };
    super.add({ ...options, position: this.position, onSuccess });
  }

  /**
   * Loads and shows a product, and tracks the view.
   * @param row the row in which the customer has chosen the product. Then also loads the product's variants
   */
  protected override loadVariant(productId: number, row?: VariantRowName): void {
    this.hasFailed = false;
    const { batchDiscount } = this.info;
    this.currencyId = this.info.currencyId;
    const startedAt = Date.now();
    const isReplaceProduct = this.isReplacement && !row ? 1 : 0;
    const productRequest = this.rest.newDetail(productId, AreaType.NormalArea, this.rePid, isReplaceProduct);
    const detailRequest = this.rest.newDetailOther(productId, AreaType.NormalArea, this.rePid, isReplaceProduct);
    const responses = combineLatest([
      productRequest.pipe(
        map(requireResponse),
        tap(({ product }) => reportProductView(product, Date.now() - startedAt)),
      ),
      detailRequest.pipe(map(requireResponse), map(withPromotionEnd), startWith(undefined)),
      row ? this.fetchVariants(productId, row) : of(undefined),
    ]);
    this.latestLoad.switchTo(responses).subscribe({
      next: ([response, detail, variants]) => {
        // keep the old product until the details have arrived, too
        if (this.detail && !detail) return;
        this.pricesDiscount = batchDiscount;
        this.showProduct(response, detail, variants);
      },
      error: (error: HttpError) => this.onLoadError(error),
    });
  }

  /**
   * Loads all variants of a product that was chosen in `row`. Emits undefined on an error, since the details contain
   * variants, too.
   */
  private fetchVariants(productId: number, row: VariantRowName): Observable<ProductVariants | undefined> {
    return this.rest.componentProducts(productId, VARIANT_ROW_CODES[row]).pipe(
      catchError((error: HttpError) => {
        error.isHandled = true;
        return of(undefined);
      }),
    );
  }

  /**
   * Shows the loaded product, and loads the page's further sections. Resets the quantity to the minimum for another product,
   * and raises it to the minimum if necessary. If this customer may not see the product, only calls `onForbidden`.
   */
  private showProduct(
    response: ProductDetailResult,
    detail?: ProductDetailOtherResult,
    variants?: ProductVariants,
  ): void {
    const isVariantSwitch = this.pendingVariantId !== undefined;
    this.pendingVariantId = undefined;
    const { base } = response.product;
    if (response.countryEmbargoProduct || base.isImitationBrand) return this.onForbidden?.(base.code);

    const shown = this.offer;
    // compares the id, since `offer` is missing after a change of the currency
    const isSameProduct = this.productId === base.id;
    const pictures = picturesOf(response);
    // keep a quantity that the customer may still be typing: the field corrects it when it loses the focus
    const isQtyChanged = !!shown && this.qty !== this.minQty;
    // a new array would move the gallery back to the first picture
    const originalImges = `${shown?.originalImges}` === `${pictures}` ? shown!.originalImges : pictures;
    this.offer = { ...detail, ...response, ...variants, originalImges };
    this.detail = detail;
    this.isOfOldSession = false;
    this.productId = base.id;
    if (!isSameProduct) this.qty = this.minQty;
    else if (!isQtyChanged) this.qty = Math.max(this.qty, this.minQty);
    if (isVariantSwitch) {
      this.isVariantChosen = true;
      // a chosen variant is no longer a replacement for an order
      this.replacements.orderId = undefined;
    }
    // a product may be shown twice: first without its details, then with them
    if (response !== this.shownResponse) this.loadSections(isSameProduct ? 'refresh' : 'first-load');
    this.shownResponse = response;
  }

  /**
   * Keeps a product that was completely loaded for the current session, and reloads it later if it is outdated. A toast shows
   * the error only if the customer has chosen another variant. Without such a product, the page shows the error.
   */
  private onLoadError(error: HttpError): void {
    const isVariantSwitch = this.pendingVariantId !== undefined;
    this.pendingVariantId = undefined;
    if (this.detail && !this.isOfOldSession) {
      // an empty response shows no toast by itself
      if (isVariantSwitch && error === EMPTY_RESPONSE) void this.toasts.show('System error!');
      // no toast for a reload that the customer hasn't started
      if (!isVariantSwitch) error.isHandled = true;
      if (this.isOutdated)
        this.priceRetry.switchTo(timer(PRICE_RETRY_DELAY_MS)).subscribe(() => this.reloadIfOutdated());
      return;
    }
    if (this.isOfOldSession) this.clearProduct();
    error.isHandled = true;
    this.hasFailed = true;
    this.isUnavailable = Number(error.status) > 0;
  }

  /** Removes the product and the page's further sections, and cancels the sections' requests. */
  private clearProduct(): void {
    this.offer = this.detail = undefined;
    for (const part of [this.recommendations, this.extras]) {
      part.cancel();
      part.value = undefined;
    }
  }
}

const EMPTY_RESPONSE = emptyResponseError();

function requireResponse<T>(response: T | null): T {
  if (response == null) throw EMPTY_RESPONSE;
  return response;
}
