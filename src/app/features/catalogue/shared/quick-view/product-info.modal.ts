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
  /** Quantity to start with. */
  qty?: number;
  /** Confirms an add with a toast, where no cart icon is in sight. */
  homeList?: boolean;
  /** 1 together with an order: adds to the replacements of that order instead of the cart. */
  isReplaceProduct?: number;
  replaceOrderId?: Id;
  /** Hears at the end which product was shown last, and whether it is on a wish list. */
  closeModal?: (hasWish: boolean, productId: number) => void;
}

/** Shows a product in a sheet over the whole screen, tab bar included, until the customer closes it or has added it. */
export async function openQuickView(modals: ModalController, props: QuickViewProps): Promise<void> {
  await openSheet(modals, ProductInfoModal, { ...props }, 'See Size & Color Options'.zvtranslate());
}

/** Shows all that there is to choose of what a product page has before it: what is chosen here is chosen there. */
export async function openVariantChooser(modals: ModalController, purchase: Purchase): Promise<void> {
  await openSheet(modals, ProductInfoModal, { purchase });
}

/** A product's pictures, price, variants and quantity, and the way into the cart, without leaving the page. */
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

  /** Given by a product page; else the sheet loads a product itself. */
  @Input() purchase: Purchase = this.state;
  @Input() productId?: number;
  @Input() qty = 1;
  @Input() homeList = false;
  @Input() isReplaceProduct = 0;
  @Input() replaceOrderId?: Id;
  @Input() closeModal?: (hasWish: boolean, productId: number) => void;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  constructor() {
    super();
    // the sheet lies over all pages, also over one that a heart or a message opens
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationStart),
        takeUntil(this.destroy$),
      )
      .subscribe(() => this.close());
    this.onSessionChange(() => this.state.reload());
  }

  ngOnInit(): void {
    if (!this.productId) return;
    this.state.qty = this.qty;
    if (this.isReplaceProduct === 1) this.state.replacements.orderId = this.replaceOrderId;
    this.state.open(this.productId);
  }

  /** The tab bar steps aside for as long as the sheet covers it. */
  ionViewDidEnter(): void {
    this.clientInfo.zvEvent.call(AppEvent.Product_InfoModal, true);
  }

  ionViewWillLeave(): void {
    this.clientInfo.zvEvent.call(AppEvent.Product_InfoModal, false);
    const product = this.purchase.offer?.product;
    if (product) this.closeModal?.(!!product.hasWish, product.base.id);
  }

  openPicture(index: number, picture: string): void {
    void openPictureViewer(this.modalCtrl, this.purchase.offer!, index, picture);
  }

  add(): void {
    this.purchase.add({ byToast: this.homeList, onSuccess: () => this.close() });
  }

  close(): void {
    // it may be on its way out already
    void this.modal.dismiss();
  }
}
