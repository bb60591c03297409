import {
  ChangeDetectionStrategy,
  Component,
  EventEmitter,
  inject,
  Input,
  OnChanges,
  Output,
  SimpleChanges,
} from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { catchError, EMPTY } from 'rxjs';
import { CartLine } from '../../../core/records/cart';
import { ProductRest } from '../../../core/rest/product-rest';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { showBadgeInfo } from '../../catalogue/shared/purchase/badge-info';
import { openRepacking } from '../repacking/open-repacking';
import { CartLineComponent, CommonLineData, LineAction } from './cart-line.component';
import { openSimilarProducts } from './similar.modal';

/**
 * Blocks outside the screen aren't rendered, but reserve 150 px per line. Larger blocks would delay fast scrolling, and smaller
 * ones need more time for each frame: single lines need twice as much.
 */
const LINES_PER_BLOCK = 10;

export interface RepackedLine {
  /** The line before the change. */
  line: CartLine;
  hasFee: boolean;
  /** The new fee, in the customer's currency. */
  fee: number;
}

/** The lines of the cart. Emits the changes that the customer wants to make. */
@Component({
  selector: 'app-product-list-cart',
  imports: [CartLineComponent],
  template: `
    @for (block of blocks; track $index) {
      <div class="block" [style.contain-intrinsic-height]="'auto ' + block.length * 150 + 'px'">
        @for (line of block; track line.id) {
          <app-cart-line
            [line]="line"
            [checked]="selectedLineIds.has(line.id)"
            [restricted]="restrictedProductIds.has(line.base.id)"
            [commonLineData]="commonLineData"
            (act)="actions[$event](line)"
          />
        }
      </div>
    }
  `,
  styles: `
    .block {
      content-visibility: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(pointerdown)': 'fieldFocusedOnTouch = focusedField()' },
})
export class ProductListCartPage extends BasePage implements OnChanges {
  @Input() products: CartLine[] = [];
  @Input() maxLines = Infinity;
  /** Undefined if all lines are selected. */
  @Input() checkedItemIds?: number[];
  /** Ids of products that only some carriers transport. */
  @Input() sensitiveProductIds: number[] = [];
  @Input() commonLineData: CommonLineData = {};

  @Output() readonly clickCheck = new EventEmitter<CartLine>();
  @Output() readonly clickDelete = new EventEmitter<CartLine>();
  @Output() readonly singleToWishList = new EventEmitter<CartLine>();
  @Output() readonly clickProductEvent = new EventEmitter<CartLine>();
  @Output() readonly updatePackingFee = new EventEmitter<RepackedLine>();

  blocks: CartLine[][] = [];
  selectedLineIds = new Set<number>();
  restrictedProductIds = new Set<number>();
  fieldFocusedOnTouch?: HTMLInputElement;

  readonly actions: Record<LineAction, (line: CartLine) => void> = {
    check: (line) => this.clickCheck.emit(line),
    delete: (line) => this.clickDelete.emit(line),
    // a tap that ends the input of a quantity must not open the product
    open: (line) => (this.fieldFocusedOnTouch ? this.fieldFocusedOnTouch.blur() : this.clickProductEvent.emit(line)),
    // a full heart opens the wish list, an empty one adds the product
    heart: (line) => (line.wishIdNames?.length ? void this.moveToWishlist(line) : this.singleToWishList.emit(line)),
    repack: (line) => void this.clickFeeInfo(line),
    similar: (line) => this.loadSimilarProducts(line),
    restriction: () => void this.showLimitNote(),
    onTime: () => void showBadgeInfo(this.modalCtrl, 'preOrder'),
    noDiscount: () => void showBadgeInfo(this.modalCtrl, 'freight'),
    help: () => openHelpPage('onTimeService'),
  };

  private readonly productRest = inject(ProductRest);
  private readonly alerts = inject(AlertController);
  private readonly indicators = inject(LoadingController);

  /** Updates the blocks of lines, the selected lines, and the products with a shipping restriction. */
  ngOnChanges({ products, maxLines, checkedItemIds, sensitiveProductIds }: SimpleChanges<ProductListCartPage>): void {
    if (products || maxLines) {
      const shown = this.products.slice(0, this.maxLines);
      const blockStarts = shown.map((_, i) => i).filter((i) => i % LINES_PER_BLOCK === 0);
      this.blocks = blockStarts.map((start) => shown.slice(start, start + LINES_PER_BLOCK));
    }
    if (products || checkedItemIds)
      this.selectedLineIds = new Set(this.checkedItemIds ?? this.products.map(({ id }) => id));
    if (sensitiveProductIds) this.restrictedProductIds = new Set(this.sensitiveProductIds);
  }

  focusedField(): HTMLInputElement | undefined {
    return document.activeElement instanceof HTMLInputElement ? document.activeElement : undefined;
  }

  /** Despite its name, opens the wish list that contains the product. If there are several, the customer chooses one. */
  private async moveToWishlist({ wishIdNames = [] }: CartLine): Promise<void> {
    const title = 'View My Wish List';
    const names = wishIdNames.map(([, name]) => name);
    const chosen =
      names.length > 1
        ? await openPickerSheet(this.modalCtrl, { dataList: [title, ...names], headerText: title }, /* height */ 0.35)
        : names[0];
    const list = wishIdNames.find(([, name]) => name === chosen);
    if (list) openPage(this.navCtrl, 'wish-list-product', { id: list[0], dirName: list[1] });
  }

  /** Lets the customer choose the packing of a line, and emits the new fee if it was saved. */
  private async clickFeeInfo(line: CartLine): Promise<void> {
    const result = await openRepacking(this.modalCtrl, { idx: this.products.indexOf(line), itemId: line.id });
    if (result) this.updatePackingFee.emit({ line, hasFee: result.type > 0, fee: Number(result.fee) });
  }

  /** Opens a sheet with products that are similar to an unavailable one, if the server finds any. */
  private loadSimilarProducts({ base }: CartLine): void {
    const { customerId, currencyId } = this.clientInfo;
    const request = this.productRest
      .unAvailableProductSimilar({ productId: base.id, customerId, currencyId })
      .pipe(this.toasts.rejectEmptyWithToast());
    withLoadingIndicator(this.indicators, request.pipe(catchError(() => EMPTY))).subscribe(({ status, products }) => {
      if (status && products) void openSimilarProducts(this.modalCtrl, products);
    });
  }

  /** Explains what a shipping restriction is. */
  private async showLimitNote(): Promise<void> {
    const alert = await this.alerts.create({
      mode: 'ios',
      cssClass: 'limit-note-alert',
      header: 'Please Note'.zvtranslate(),
      message: LIMIT_NOTE.zvtranslate(),
      buttons: ['OK'],
    });
    await alert.present();
  }
}

const LIMIT_NOTE =
  'Shipping Restriction Product：These are goods with special characteristics, legal regulations,or safety concerns that require compliance with additional requirements or may be subject to transportation restrictions, such as items with electrical or magnetic properties, live animals, liquids, or powders.If your order includes such products, the shipping costs may be slightly higher than those for regular items.';
