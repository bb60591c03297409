import { Component, inject, Input, OnInit } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, takeUntil } from 'rxjs';
import type { ModalController } from '../../../../core/overlay-controllers';
import { Id } from '../../../../core/rest/session-params';
import { AppEvent } from '../../../../core/session/event-bus';
import { AppSharedModule } from '../../../../shared/app-shared';
import { BasePage } from '../../../../shared/base/base-page';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { openSheet } from '../../../../shared/sheet';
import { BuyBarComponent } from '../purchase/buy-bar.component';
import { BuyingTermsComponent } from '../purchase/buying-terms.component';
import { openPictureViewer } from '../purchase/open-picture-viewer';
import { PriceBoxComponent } from '../purchase/price-box.component';
import { Purchase } from '../purchase/purchase';
import { VariantRowsComponent } from '../purchase/variant-rows.component';
import { QuickViewState } from './quick-view-state';

export interface QuickViewProps {
  productId: number;
  qty?: number;
  /** Confirms adding to the cart with a toast. For pages without a cart icon. */
  homeList?: boolean;
  /** If it is 1 and `replaceOrderId` is set, products are added to the replacements of that order. */
  isReplaceProduct?: number;
  replaceOrderId?: Id;
  /** Called when the sheet closes, with the state of the heart and the id of the last shown product. */
  closeModal?: (hasWish: boolean, productId: number) => void;
}

/** Shows a product in a sheet that also covers the tab bar. */
export async function openQuickView(modals: ModalController, props: QuickViewProps): Promise<void> {
  await openSheet(modals, ProductInfoModal, { ...props }, 'See Size & Color Options'.zvtranslate());
}

/** Shows all variants of a product. A choice also changes the product page, which shares `purchase`. */
export async function openVariantChooser(modals: ModalController, purchase: Purchase): Promise<void> {
  await openSheet(modals, ProductInfoModal, { purchase });
}

/** Sheet to choose a variant and a quantity, and to add the product to the cart. */
@Component({
  selector: 'app-product-info-modal',
  imports: [
    AppSharedModule,
    BuyBarComponent,
    BuyingTermsComponent,
    LazyImageDirective,
    PriceBoxComponent,
    VariantRowsComponent,
  ],
  templateUrl: './product-info.modal.html',
  styleUrl: './product-info.modal.css',
})
export class ProductInfoModal extends BasePage implements Partial<QuickViewProps>, OnInit {
  readonly state = new QuickViewState();

  /** A product page passes its own purchase. */
  @Input() purchase: Purchase = this.state;
  @Input() productId?: number;
  @Input() qty = 1;
  @Input() homeList = false;
  @Input() isReplaceProduct = 0;
  @Input() replaceOrderId?: Id;
  @Input() closeModal?: (hasWish: boolean, productId: number) => void;

  /** Set by Ionic. */
  modal!: HTMLIonModalElement;

  constructor() {
    super();
    // the sheet would cover a page that a heart button or a notification opens
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntil(this.destroy$),
      )
      .subscribe(() => this.close());
    this.onSessionChange(() => this.state.reload());
  }

  /** Loads the product with `productId`. Does nothing if the sheet belongs to a product page. */
  ngOnInit(): void {
    if (!this.productId) return;
    this.state.qty = this.qty;
    if (this.isReplaceProduct === 1) this.state.replacements.orderId = this.replaceOrderId;
    this.state.loadProduct(this.productId);
  }

  /** Hides the tab bar until the sheet closes. */
  ionViewDidEnter(): void {
    this.clientInfo.zvEvent.call(AppEvent.Product_InfoModal, true);
  }

  /** Shows the tab bar again. If a product was shown, passes its id and the state of its heart to `closeModal`. */
  ionViewWillLeave(): void {
    this.clientInfo.zvEvent.call(AppEvent.Product_InfoModal, false);
    const product = this.purchase.offer?.product;
    if (product) this.closeModal?.(!!product.hasWish, product.base.id);
  }

  openPicture(index: number, picture: string): void {
    void openPictureViewer(this.modalCtrl, this.purchase.offer!, index, picture);
  }

  add(): void {
    this.purchase.add({ confirmByToast: this.homeList, onSuccess: () => this.close() });
  }

  close(): void {
    void this.modal.dismiss();
  }
}
