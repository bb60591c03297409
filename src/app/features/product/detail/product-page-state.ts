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
import { picturesOf, VariantRow, withPromotionEnd } from '../../catalogue/shared/purchase/offer';
import { AddOptions, Purchase } from '../../catalogue/shared/purchase/purchase';
import { ProductPageQuery } from './product-page-query';
import { reportProductView } from './report-product-view';

/** How the server numbers the rows that a customer can choose from. */
const KINDS: Record<VariantRow, number> = { collectives: 0, packingWay: 1, pwSpecs: 2, packageProducts: 3 };

/** Until prices that are true no longer are asked for once more: milliseconds. */
const PRICE_RETRY_DELAY_MS = 15_000;

/**
 * The product of one page and all that the shop tells of it. A product that is shown whole gives way only to another whole
 * one, so that no answer ever stands beside a product that it doesn't belong to.
 */
@Injectable()
export class ProductPageState extends Purchase {
  /** What came after the first answer; without it nothing can be bought. */
  detail?: ProductDetailOtherResult;
  hasFailed = false;
  /** The shop has answered without the product: it may never come. */
  isMissing = false;
  /** The customer has come to what is shown by its colour or size. */
  isVariantChosen = false;
  /** Nobody sees the page: what is true no longer can wait until it is seen again. */
  isPageHidden = false;
  /** The removed product that this one replaces. */
  rePid = 0;
  position?: TrackPosition;
  /** Browsing task: looking at the product for a while earns points. */
  pointType?: string;
  /** Told the code of a product that may not be shown to this customer. */
  onForbidden?: (code: string) => void;

  /** Recommendations. */
  readonly recommendations = new RecordLoader(() => this.rest.newDetailData(this.productId!));
  /** Delivery, photos of customers and the like. */
  readonly extras = new RecordLoader(() => this.rest.newDetailOtherData(this.productId!, this.categoryId));

  private readonly rest = inject(ProductRest);
  private readonly toasts = inject(ToastHelper);
  private readonly later = new LatestRequest();
  private productId?: number;
  private answer?: ProductDetailResult;
  /** The discount that the prices shown were told for. */
  private pricedFor?: number;
  private currencyId = this.info.currencyId;
  /** What is shown was told to somebody else: it stays only until it is told anew. */
  private isStale = false;

  get categoryId(): number | undefined {
    const { categoryId3, categoryId2 } = this.product.base;
    return categoryId3 || categoryId2;
  }

  begin({ card, replaceOrdeId, ...known }: ProductPageQuery): void {
    Object.assign(this, known);
    if (card) {
      const pictures = picturesOf({ product: card });
      this.offer = { product: card, images: pictures, originalImges: pictures };
      this.qty = this.minQty;
    }
    this.replacements.orderId = replaceOrdeId;
    this.reload();
  }

  /** Whatever variant was coming is called off. */
  reload(): void {
    this.pendingVariantId = undefined;
    if (this.productId) this.load(this.productId);
  }

  /** For another customer, language or currency. Amounts make no sense in another currency. */
  reloadForSession(): void {
    if (this.currencyId !== this.info.currencyId) this.forget();
    this.isStale = true;
    this.reload();
  }

  loadSections(why: LoadReason): void {
    this.recommendations.load(why);
    this.extras.load(why);
  }

  override refresh(): void {
    if (!this.isPageHidden) super.refresh();
  }

  /** The customer's discount may have changed, and with it every price. */
  private get hasOldPrices(): boolean {
    return this.pricedFor !== this.info.batchDiscount;
  }

  protected override get isOutdated(): boolean {
    return !!this.detail && (super.isOutdated || this.isStale || this.hasOldPrices);
  }

  override get isBusy(): boolean {
    return super.isBusy || !this.detail || this.isStale;
  }

  /** So does the card that the customer came from. */
  override get isAboutToChange(): boolean {
    return super.isAboutToChange || !this.answer;
  }

  override add(options: AddOptions = {}): void {
    const { qty } = this;
    const done = () => {
      options.onSuccess?.();
      if (this.hasOldPrices && this.qty === qty) this.qty = this.minQty;
      this.refresh();
    };
    super.add({ ...options, position: this.position, onSuccess: done });
  }

  protected override load(productId: number, row?: VariantRow): void {
    this.hasFailed = false;
    const { batchDiscount } = this.info;
    this.currencyId = this.info.currencyId;
    const from = Date.now();
    const isReplaceProduct = this.isReplacement && !row ? 1 : 0;
    const first = this.rest.newDetail(productId, AreaType.NormalArea, this.rePid, isReplaceProduct);
    const more = this.rest.newDetailOther(productId, AreaType.NormalArea, this.rePid, isReplaceProduct);
    const answers = combineLatest([
      first.pipe(
        map(given),
        tap(({ product }) => reportProductView(product, Date.now() - from)),
      ),
      more.pipe(map(given), map(withPromotionEnd), startWith(undefined)),
      row ? this.variantsOf(productId, row) : of(undefined),
    ]);
    this.latestLoad.switchTo(answers).subscribe({
      next: ([answer, detail, variants]) => {
        if (this.detail && !detail) return;
        this.pricedFor = batchDiscount;
        this.take(answer, detail, variants);
      },
      error: (failure: HttpError) => this.fail(failure),
    });
  }

  /** The product's own answer names its variants too, so these may fail. */
  private variantsOf(productId: number, row: VariantRow): Observable<ProductVariants | undefined> {
    return this.rest.componentProducts(productId, KINDS[row]).pipe(
      catchError((failure: HttpError) => {
        failure.isHandled = true;
        return of(undefined);
      }),
    );
  }

  private take(answer: ProductDetailResult, detail?: ProductDetailOtherResult, variants?: ProductVariants): void {
    const isSwitch = this.pendingVariantId !== undefined;
    this.pendingVariantId = undefined;
    const { base } = answer.product;
    if (answer.countryEmbargoProduct || base.isImitationBrand) return this.onForbidden?.(base.code);

    const shown = this.offer;
    // also when what was shown had to go, as after a sign-in
    const isSame = this.productId === base.id;
    // the gallery stays at its picture when there are no others
    const pictures = picturesOf(answer);
    // what is being typed is looked at when it is done
    const isTouched = !!shown && this.qty !== this.minQty;
    const originalImges = `${shown?.originalImges}` === `${pictures}` ? shown!.originalImges : pictures;
    this.offer = { ...detail, ...answer, ...variants, originalImges };
    this.detail = detail;
    this.isStale = false;
    this.productId = base.id;
    if (!isSame) this.qty = this.minQty;
    else if (!isTouched) this.qty = Math.max(this.qty, this.minQty);
    if (isSwitch) {
      this.isVariantChosen = true;
      this.replacements.orderId = undefined;
    }
    if (answer !== this.answer) this.loadSections(isSame ? 'refresh' : 'replace');
    this.answer = answer;
  }

  private fail(failure: HttpError): void {
    const isSwitch = this.pendingVariantId !== undefined;
    this.pendingVariantId = undefined;
    if (this.detail && !this.isStale) {
      // of any other failure the customer hears anyway
      if (isSwitch && failure === EMPTY) void this.toasts.show('System error!');
      // what she has not asked for herself goes on by itself
      if (!isSwitch) failure.isHandled = true;
      if (this.isOutdated) this.later.switchTo(timer(PRICE_RETRY_DELAY_MS)).subscribe(() => this.refresh());
      return;
    }
    if (this.isStale) this.forget();
    // the page says so itself
    failure.isHandled = true;
    this.hasFailed = true;
    this.isMissing = Number(failure.status) > 0;
  }

  private forget(): void {
    this.offer = this.detail = undefined;
    for (const part of [this.recommendations, this.extras]) {
      part.cancel();
      part.value = undefined;
    }
  }
}

const EMPTY = emptyResponseError();

function given<T>(answer: T | null): T {
  if (answer == null) throw EMPTY;
  return answer;
}
