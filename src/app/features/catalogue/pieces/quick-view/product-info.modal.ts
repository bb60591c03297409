import { Component, inject, Input, OnInit, ViewChild } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import type { ModalController } from '@ionic/angular/modal-controller';
import { filter, takeUntil } from 'rxjs';
import { AddToCartResult } from '../../../../core/records/cart';
import { PriceStep, ProductCard } from '../../../../core/records/product-card';
import { ProductVariants, SmallDetailResult } from '../../../../core/records/product-detail';
import { ResponseState } from '../../../../core/response-state';
import { ProductRest } from '../../../../core/rest/product-rest';
import { ReplacementRest } from '../../../../core/rest/replacement-rest';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { BasePage } from '../../../../shared/base/base-page';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { TapGuard } from '../../../../shared/latest';
import { PriceComponent } from '../../../../shared/price/price.component';
import { openSheet } from '../../../../shared/sheet';
import { whileLoading } from '../../../../shared/while-loading';
import { AddToWishlistDirective } from '../add-to-wishlist.directive';
import { describeProduct } from '../product-facts';
import { QuantityComponent } from '../quantity.component';
import { PromotionClockComponent } from './promotion-clock.component';
import { replacementQty } from './replacement-qty';

export interface QuickViewProps {
  productId: number;
  /** Quantity to start with. */
  qty?: number;
  /** Confirms an add with a toast, where no cart icon is in sight. */
  homeList?: boolean;
  /** 1 together with an order: adds to the replacements of that order instead of the cart. */
  isReplaceProduct?: number;
  replaceOrderId?: number;
  /** Hears of a chosen variant when it is shown. */
  changeProduct?: (productId: number) => void;
  changeQty?: (qty: number) => void;
  /** Hears at the end which product was shown last, and whether it is on a wish list. */
  closeModal?: (hasWish: boolean, productId: number) => void;
}

/** Shows a product in a sheet over the whole screen, tab bar included, until the customer closes it or has added it. */
export async function openQuickView(modals: ModalController, props: QuickViewProps): Promise<void> {
  await openSheet(modals, ProductInfoModal, { ...props }, 'See Size & Color Options'.zvtranslate());
}

/** Ways in which variants differ, each a row of choices. */
type VariantRow = 'collectives' | 'pwSpecs' | 'packingWay' | 'packageProducts';

/** Marks a product that has no picture. */
const PLACEHOLDER = 'assets/zorva.svg';
/** A promotion without an end. */
const ENDLESS = 19;

/** A product's pictures, price, variants and quantity, and the way into the cart, without leaving the page. */
@Component({
  selector: 'app-product-info-modal',
  imports: [
    AddToWishlistDirective,
    AppSharedModule,
    LazyImageDirective,
    PriceComponent,
    PromotionClockComponent,
    QuantityComponent,
  ],
  templateUrl: './product-info.modal.html',
  styleUrl: './product-info.modal.css',
})
export class ProductInfoModal extends BasePage implements QuickViewProps, OnInit {
  @Input({ required: true }) productId!: number;
  @Input() qty = 1;
  @Input() homeList = false;
  @Input() isReplaceProduct = 0;
  @Input() replaceOrderId?: number;
  @Input() changeProduct?: (productId: number) => void;
  @Input() changeQty?: (qty: number) => void;
  @Input() closeModal?: (hasWish: boolean, productId: number) => void;

  /** What is shown is what is added: a variant takes its place when it has arrived. */
  productDetail?: SmallDetailResult;
  failed = false;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  @ViewChild(QuantityComponent) private readonly quantity?: QuantityComponent;

  private readonly productRest = inject(ProductRest);
  private readonly replacementRest = inject(ReplacementRest);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly replacing = new TapGuard();

  constructor() {
    super();
    // the sheet lies over all pages, also over one that a heart or a message opens
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntil(this.destroy$),
      )
      .subscribe(() => this.close());
    this.followAsker(() => this.load());
  }

  ngOnInit(): void {
    this.load();
  }

  ionViewWillLeave(): void {
    const product = this.productDetail?.product;
    if (product) this.closeModal?.(!!product.hasWish, product.base.id);
  }

  load(): void {
    this.failed = false;
    this.productDetail = undefined;
    this.productRest.smallDetail<SmallDetailResult | null>(this.productId).subscribe({
      next: (detail) => {
        this.productDetail = detail ?? undefined;
        this.failed = !detail;
      },
      error: () => (this.failed = true),
    });
  }

  choose(row: VariantRow, productId: number): void {
    const request = this.productRest.smallDetail<SmallDetailResult | null>(productId);
    whileLoading(this.loadingCtrl, request).subscribe({
      next: (detail) => detail && this.show(detail, row),
      error: () => undefined,
    });
  }

  // ---- what the sheet shows ----

  get label(): string | undefined {
    return describeProduct(this.product, 'list').labels[0];
  }

  get price(): { now: number; old: number | null } {
    const [tier] = this.tiers;
    return (
      tier ?? { now: this.getFinalPrice(this.product, false, this.qty), old: this.getOldDetailPrice(this.product) }
    );
  }

  get tiers(): PriceStep[] {
    return this.product.price.step ?? [];
  }

  get tier(): PriceStep | null {
    return this.getCurrentPriceStep(this.product, this.qty);
  }

  get isVipPrice(): boolean {
    const level = this.clientInfo.customer?.rating?.id ?? 0;
    return level > 0 && !!this.productDetail!.rating && !this.product.price.promotion;
  }

  get secondsLeft(): number {
    const { closeOut, promoteType, promoteSeconds } = this.productDetail!;
    const ends = this.product.price.promotion && !closeOut && promoteType != null && promoteType !== ENDLESS;
    return ends ? (promoteSeconds ?? 0) : 0;
  }

  get packages(): ProductCard[] {
    const { packageProducts } = this.productDetail!;
    return packageProducts?.length ? packageProducts : [this.product];
  }

  get colour(): string | undefined {
    return this.productDetail!.collectives.find(({ productId }) => this.isShown(productId))?.showColor;
  }

  /** Percentage on the cart button. */
  get discount(): number | undefined {
    if (!this.product.price.bigPromotion) return undefined;
    return this.getNewBatchDiscount(this.product, this.clientInfo.batchDiscount);
  }

  isShown(productId: number): boolean {
    return this.product.base.id === productId;
  }

  // ---- what the customer does ----

  async openPicture(imgIndex: number): Promise<void> {
    const { images, originalImges } = this.productDetail!;
    if (images[imgIndex].includes(PLACEHOLDER)) return;
    const { openPictures } = await import('../../../../shared/picture-slide/picture-slide.component');
    await openPictures(this.modalCtrl, { images: originalImges, smallImages: images, useSmallImages: true, imgIndex });
  }

  setQty(qty: number): void {
    this.qty = qty;
    this.changeQty?.(qty);
  }

  add(): void {
    if (this.quantity && !this.quantity.check()) return;
    if (this.isReplaceProduct === 1 && this.replaceOrderId) return this.replace(this.replaceOrderId);
    const { product, qty } = this;
    const order = {
      productId: product.base.id,
      product,
      qty,
      isDetail: true,
      position: TrackPosition.None,
      callback: (answer: AddToCartResult) => this.added(answer),
    };
    if (this.homeList) this.addToCart(order);
    else this.addToCartPop(order);
  }

  close(): void {
    // it may be on its way out already
    void this.modal.dismiss();
  }

  private get product(): ProductCard {
    return this.productDetail!.product;
  }

  /** The row in which the customer chose keeps its choices and their order. Colours by name are always those of the product. */
  private show(detail: SmallDetailResult, row: VariantRow): void {
    const isNamedColour = row === 'collectives' && detail.showColor;
    const kept: Partial<ProductVariants> = isNamedColour ? {} : { [row]: this.productDetail![row] };
    this.productDetail = { ...detail, ...kept };
    this.productId = detail.product.base.id;
    this.qty = detail.product.minOrder || 1;
    this.changeProduct?.(this.productId);
  }

  private added({ res, stock }: AddToCartResult): void {
    if (stock) this.qty = stock;
    if (res.state === ResponseState.Success) this.close();
  }

  private replace(orderId: number): void {
    this.qty = replacementQty(this.product, this.qty);
    const request = this.replacementRest.selectReplacement(orderId, this.product.base.id, this.qty, true);
    this.replacing.once(request).subscribe({
      next: ({ message, currentStock = 0, batchDiscount }) => {
        if (!message) {
          this.say('Add to cart successfully'.zvtranslate());
          this.clientInfo.batchDiscount = batchDiscount ?? this.clientInfo.batchDiscount;
          this.close();
        } else if (message === 'ERROR_PRODUCT_QTY_NOT_ENOUGH') {
          const start = 'Sorry, product only have '.zvtranslate();
          this.say(`${start}${currentStock} ${'units in stock.'.zvtranslate()}`);
          this.qty = currentStock;
        }
      },
      error: () => this.say('Failed to Add Product to Cart'.zvtranslate()),
    });
  }

  private say(message: string): void {
    void this.toasts.showBottom(message);
  }
}
