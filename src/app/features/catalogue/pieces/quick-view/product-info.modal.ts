import { Component, Input } from '@angular/core';
import type { ModalController } from '@ionic/angular/modal-controller';
import { openSheet } from '../../../../shared/sheet';

export interface QuickViewProps {
  productId: number;
  /** Quantity to start with. */
  qty?: number;
  /** Confirms an add with a toast, where no cart icon is in sight. */
  homeList?: boolean;
  /** 1 together with an order: adds to the replacements of that order instead of the cart. */
  isReplaceProduct?: number;
  replaceOrderId?: number;
  /** Hears of a variant as soon as it is chosen. */
  changeProduct?: (productId: number) => void;
  changeQty?: (qty: number) => void;
}

/** The product shown last, which can be a variant of the one asked for. */
export interface QuickViewResult {
  productId: number;
  hasWish: boolean;
}

/** Shows a product in a sheet over the whole screen, tab bar included, and answers when it has closed. */
export function openQuickView(modals: ModalController, props: QuickViewProps): Promise<QuickViewResult | undefined> {
  return openSheet(modals, ProductInfoModal, { ...props });
}

@Component({ selector: 'app-product-info-modal', template: '' })
export class ProductInfoModal implements QuickViewProps {
  @Input({ required: true }) productId!: number;
  @Input() qty = 1;
  @Input() homeList = false;
  @Input() isReplaceProduct = 0;
  @Input() replaceOrderId?: number;
  @Input() changeProduct?: (productId: number) => void;
  @Input() changeQty?: (qty: number) => void;
}
