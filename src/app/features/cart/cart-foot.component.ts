import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PageArguments } from '../../core/page-arguments';
import { SessionWatcher } from '../../core/session/session-watcher.service';
import { openPage } from '../../core/util/open-page';
import { createSamePageCheck } from '../../core/util/same-page-check';
import { AppSharedModule } from '../../shared/app-shared';
import { BasePage } from '../../shared/base/base-page';
import { AnnounceDirective } from '../../shared/directives/announce.directive';
import { PriceComponent } from '../../shared/price/price.component';
import { CartAmountDue } from './cart-amount-due.service';
import { CartContent } from './cart-content.service';
import { CartGift } from './cart-gift.service';
import { CartQuantities } from './cart-quantities.service';
import { CartSelection } from './cart-selection.service';
import { CartPaypalComponent } from './shared/paypal/cart-paypal.component';
import { PaypalApproval } from './shared/paypal/paypal-buttons.component';

/** Footer of the cart: the amount to pay and the buttons that open the checkout. */
@Component({
  selector: 'app-cart-foot',
  imports: [AppSharedModule, CartPaypalComponent, PriceComponent, AnnounceDirective],
  templateUrl: './cart-foot.component.html',
  styleUrl: './cart-foot.component.css',
  host: { class: 'zv-foot', role: 'contentinfo' },
})
export class CartFootComponent extends BasePage {
  readonly content = inject(CartContent);
  readonly due = inject(CartAmountDue);

  private readonly gifts = inject(CartGift);
  private readonly selection = inject(CartSelection);
  private readonly quantities = inject(CartQuantities);
  private readonly pageArguments = inject(PageArguments);
  private readonly sessionWatcher = inject(SessionWatcher);
  /** "true" if the cart was opened from the second storefront. */
  private readonly isSelectedCart = inject(ActivatedRoute).snapshot.queryParams['isSelected'];

  /** Whether the amount is being updated. */
  get isBusy(): boolean {
    const isLoadingCoupons = this.clientInfo.isLogin() && this.due.couponLoader?.loading !== false;
    return this.content.loading || this.quantities.isPending || isLoadingCoupons;
  }

  /** Whether a line is selected that can be ordered. In the tab "Shipping Restriction", only its loaded lines count. */
  get isCheckProduct(): boolean {
    const { lastListPage, products, filters } = this.content;
    const selectedIds = this.selection.ids ?? lastListPage?.allZvCartIds ?? [];
    const candidateIds = filters.tab === 'Limite' ? products.map(({ id }) => id) : selectedIds;
    return candidateIds.some((id) => selectedIds.includes(id) && !lastListPage?.unAvailableCartId?.includes(id));
  }

  /**
   * Returns the amount to pay once it is up to date, or undefined if the customer must check the cart first or has left it
   * meanwhile.
   */
  readonly amountToApprove = async (): Promise<number | undefined> => {
    const isSamePage = createSamePageCheck();
    const isUpToDate = (await this.quantities.whenSettled()) && (await this.content.whenLoaded());
    // the coupons are reloaded when the new totals are rendered
    await new Promise((resolve) => setTimeout(resolve));
    await this.due.couponLoader?.finished;
    return isUpToDate && isSamePage() ? this.due.amount : undefined;
  };

  /**
   * Opens the checkout for the selected lines, once pending changes of quantities are saved. Visitors must sign in first, and
   * keep their selection.
   * @param approval set if the customer has already approved the payment at PayPal
   */
  async clickCheckout(approval?: PaypalApproval): Promise<void> {
    const isSamePage = createSamePageCheck();
    if (!(await this.settleQuantities()) || !isSamePage()) return;
    const selectedBefore = this.clientInfo.getCurrentCheckedItemIds;
    this.checkLogin((justSignedIn) => {
      if (justSignedIn) this.selection.adoptVisitorSelection(selectedBefore);
      void this.toCheckout(justSignedIn, isSamePage, approval);
    }, /* isCheckOut */ true);
  }

  /** Waits for pending quantities. Returns false if one was not saved as requested, which the customer must see first. */
  private async settleQuantities(): Promise<boolean> {
    if (!this.quantities.isPending) return true;
    // another tap is already waiting
    if (this.content.isOpeningCheckout) return false;
    this.content.isOpeningCheckout = true;
    // wait before a sign-in, which gives the lines new ids
    return this.quantities.whenSettled().finally(() => (this.content.isOpeningCheckout = false));
  }

  /**
   * Opens the checkout for the selected lines, after the cart is loaded and the free gift is checked. Stays in the cart if
   * that fails, or if a visitor has just signed in on the tab "Shipping Restriction".
   */
  private async toCheckout(justSignedIn: boolean, isSamePage: () => boolean, approval?: PaypalApproval): Promise<void> {
    // the tab "Limite" still shows the visitor's lines. The customer must see their own first
    if (this.content.isOpeningCheckout || (justSignedIn && this.content.filters.tab === 'Limite')) return;
    this.content.isOpeningCheckout = true;
    try {
      // wait until the screens have changed to the customer's amounts and gifts
      if (justSignedIn) await this.sessionWatcher.whenNotified();
      if (!(await this.content.whenLoaded())) return;
      const giftCheck = await this.gifts.checkGift();
      const linesToOrder = await this.getLinesToOrder();
      if (!giftCheck || !linesToOrder || !isSamePage()) return;
      const giftLineIds = giftCheck.lineId ? [giftCheck.lineId] : [];
      this.clientInfo.checkedItemIds = [...new Set([...this.clientInfo.getCurrentCheckedItemIds, ...giftLineIds])];
      this.content.clearLastCart();
      openPage(this.navCtrl, 'check-out', {
        ...approval,
        isSelectedCart: this.isSelectedCart,
        checkedOutItemIds: linesToOrder.ids && this.pageArguments.store([...linesToOrder.ids, ...giftLineIds]),
        stockOutGiftProduct: giftCheck.soldOutGift && this.pageArguments.store(giftCheck.soldOutGift),
      });
    } finally {
      this.content.isOpeningCheckout = false;
    }
  }

  /**
   * In the tab "Shipping Restriction", returns the `ids` of its selected lines, or undefined if they can't be loaded. In
   * other tabs, returns an empty object: all selected lines are ordered.
   */
  private async getLinesToOrder(): Promise<{ ids?: number[] } | undefined> {
    if (this.content.filters.tab !== 'Limite') return {};
    const lines = await this.content.loadAllSelected();
    return lines && { ids: lines.map(({ id }) => id) };
  }
}
