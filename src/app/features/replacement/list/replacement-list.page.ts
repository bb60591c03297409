import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map } from 'rxjs';
import { suppressErrorToast } from '../../../core/http/http-error';
import { ReplacementCard, ReplacementListInfo } from '../../../core/records/replacement';
import { ReplacementRest } from '../../../core/rest/replacement-rest';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { readPage } from '../../../shared/list-pager';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { LatestRequest } from '../../../shared/request-guards';
import { ProductPager } from '../../catalogue/shared/products/product-pager';
import { ProductsComponent } from '../../catalogue/shared/products/products.component';
import { ReplacementCart } from '../../catalogue/shared/purchase/replacement-cart';
import { OrderPageReturn } from '../shared/order-page-return.service';
import { openShortItems } from '../short-items/open-short-items';
import { EmptyPageSkipper } from './empty-page-skipper';
import { ReplacementHeadComponent } from './replacement-head.component';
import { ListType, PACKAGE_KINDS, qtyStep, ReplacementListQuery, TITLES } from './replacement-lists';

const ENDPOINTS = {
  [ListType.Stock]: 'showStockProduct',
  [ListType.Cart]: 'shoppingCartStockProduct',
  [ListType.Wishes]: 'wishListStockProduct',
} as const;

/** Lists products that can replace the missing goods of an order. */
@Component({
  selector: 'app-replacement-list',
  imports: [...PAGE_IMPORTS, ProductsComponent, ReplacementHeadComponent],
  templateUrl: './replacement-list.page.html',
  styleUrl: './replacement-list.page.css',
})
export class ReplacementListPage extends BasePage {
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  readonly orderId: string = this.query['orderId'] ?? '';
  readonly ListType = ListType;
  readonly titles = TITLES;
  readonly pager = new ProductPager<ReplacementCard, ReplacementListQuery>(
    (page, query) => this.loadPage(page, query),
    {
      // despite its name, the parameter only selects the list that is shown first
      list: this.query['isRestBatchType'] ? ListType.Stock : ListType.Similar,
      packageKind: 0,
      productId: this.query['productId'],
    },
  );
  /** Totals above the list, for the missing goods and the replacements chosen so far. */
  head?: Partial<ReplacementListInfo>;

  private readonly rest = inject(ReplacementRest);
  private readonly loadingCtrl = inject(LoadingController);
  private readonly orderPageReturn = inject(OrderPageReturn);
  /** Cancelled when a product was added, since the response to that contains newer totals. */
  private readonly totalsRequest = new LatestRequest();
  private readonly emptyPageSkipper = new EmptyPageSkipper();
  private readonly replacementCart = new ReplacementCart();

  constructor() {
    super();
    this.replacementCart.orderId = this.orderId;
    this.onSessionChange(() => {
      this.head = undefined;
      this.loadTotals();
    });
  }

  /** Updates the totals, since other pages change them. The list of similar products brings the first totals itself. */
  ionViewWillEnter(): void {
    if (this.head || this.listType !== ListType.Similar) this.loadTotals();
  }

  get listType(): ListType {
    return this.pager.query.list;
  }

  get packageKindName(): string {
    return PACKAGE_KINDS[this.pager.query.packageKind];
  }

  /** Lists to choose from, besides the shown one and the similar products. The cart only if it has possible replacements. */
  get otherLists(): ListType[] {
    const lists = [ListType.Stock, ListType.Wishes, ListType.Cart];
    return lists.filter((list) => list !== this.listType && (list !== ListType.Cart || this.head?.showShoppingCart));
  }

  /** Shows another list, with all kinds of packages. */
  showList(list: ListType): void {
    this.pager.updateQuery({ list, packageKind: 0 });
  }

  /** Lets the customer filter the list by kind of packages. */
  async showSortByMenu(): Promise<void> {
    const chosen = await openPickerSheet(
      this.modalCtrl,
      { dataList: PACKAGE_KINDS, checkedValue: this.packageKindName },
      /* height */ 0.4,
    );
    if (chosen) this.pager.updateQuery({ packageKind: PACKAGE_KINDS.indexOf(chosen) });
  }

  /** Lets the customer choose one of the missing goods, and lists products that are similar to it. */
  async selectSimilars(): Promise<void> {
    const productId = await openShortItems(this.modalCtrl, this.orderId);
    if (productId !== undefined) this.pager.updateQuery({ list: ListType.Similar, packageKind: 0, productId });
  }

  /**
   * Adds the product to the replacement cart: at first its minimum quantity, then one package for each tap, but not more
   * than the stock. Shows the result in a toast, and the new totals. If the order is already settled, returns to its page.
   */
  addToReplaceCart(card: ReplacementCard): void {
    this.replacementCart.add(card, (currentQty) => qtyStep(currentQty, card.base.finalMinOrderQty), {
      onSuccess: (totals) => {
        this.totalsRequest.cancel();
        if (totals) this.head = { ...this.head, ...totals };
        else this.loadTotals();
      },
      // a message has already named the stock, and this page has no quantity field to correct
      onShortStock: () => undefined,
      onRefused: (showError) => this.orderPageReturn.onRefused(this.orderId, showError),
      loading: this.loadingCtrl,
    });
  }

  /** Opens the page of the product, on which it can be added as a replacement. */
  toDetail(card: ReplacementCard): void {
    const { id } = card.base;
    openPage(this.navCtrl, `/product/detail/${id}`, {
      // without the state of the "find similar" overlay
      product: JSON.stringify({ ...card, similarShow: undefined }),
      isReplaceProduct: 1,
      // the product page expects this spelling
      replaceOrdeId: this.orderId,
    });
  }

  /** Opens the quick view for a replacement, with its minimum quantity. Reloads the totals when it is closed. */
  async onShowProductModal({ base, minOrder }: ReplacementCard): Promise<void> {
    const { openQuickView } = await import('../../catalogue/shared/quick-view/product-info.modal');
    await openQuickView(this.modalCtrl, {
      productId: base.id,
      qty: minOrder || 1,
      isReplaceProduct: 1,
      replaceOrderId: this.orderId,
      closeModal: () => this.loadTotals(),
    });
  }

  /** Opens the replacement cart. If it is empty, shows a message instead. */
  viewReplace(): void {
    if (this.head?.cartCount === 0) return void this.toasts.show('Sorry, please select replacement first!');
    openPage(this.navCtrl, '/replacement-cart', { orderId: this.orderId });
  }

  toRepalceProductHelp(): void {
    openHelpPage('replacements');
  }

  /** Updates the totals above the list. Errors are not shown. */
  private loadTotals(): void {
    // unknown until the response arrives, since replacements can also be added on other pages
    if (this.head) this.head.cartCount = undefined;
    const { customerId, currencyId } = this.clientInfo;
    this.totalsRequest.switchTo(this.rest.getUpdateReplaceListInfo(this.orderId, customerId, currencyId)).subscribe({
      next: (info) => (this.head = { ...this.head, ...info }),
      error: suppressErrorToast,
    });
  }

  /** Loads the next list page that isn't empty. The first page of the similar products also updates the totals. */
  private loadPage(page: number, { list, packageKind, productId }: ReplacementListQuery) {
    const { customerId, currencyId } = this.clientInfo;
    const { rest, orderId } = this;
    if (list === ListType.Similar) {
      const fetchSimilar = (serverPage: number) =>
        rest.similarItems(customerId, currencyId, orderId, productId, serverPage).pipe(
          map(({ replacePageHeadDto, showShoppingCart, appPage }) => {
            if (page === 1) this.head = { ...replacePageHeadDto, showShoppingCart };
            return appPage;
          }),
        );
      return this.emptyPageSkipper.fetch(page, fetchSimilar).pipe(map(readPage.fromPageData));
    }
    const fetchPage = (serverPage: number) =>
      rest[ENDPOINTS[list]](customerId, currencyId, orderId, packageKind || undefined, serverPage);
    return this.emptyPageSkipper.fetch(page, fetchPage).pipe(map(readPage.fromPageData));
  }
}

/** Routes of the page. */
export const ReplacementListPageModule: Routes = [{ path: '', component: ReplacementListPage }];
