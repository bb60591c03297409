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

/** What there is to pay, and the way to the checkout. */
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
  private readonly ticks = inject(CartSelection);
  private readonly quantities = inject(CartQuantities);
  private readonly handOver = inject(PageArguments);
  private readonly asker = inject(SessionWatcher);
  /** The cart of the second storefront. */
  private readonly isSelectedCart = inject(ActivatedRoute).snapshot.queryParams['isSelected'];

  /** The amount may be another one in a moment. */
  get isBusy(): boolean {
    return this.content.loading || this.quantities.isPending;
  }

  /** Something is ticked that can be ordered. */
  get isCheckProduct(): boolean {
    const { page, products, view } = this.content;
    const ticked = this.ticks.ids ?? page?.allZvCartIds ?? [];
    const inView = view.tab === 'Limite' ? products.map(({ id }) => id) : ticked;
    return inView.some((id) => ticked.includes(id) && !page?.unAvailableCartId?.includes(id));
  }

  /** Nothing when the shop keeps another quantity than was wished: the customer sees that first. */
  readonly amountToApprove = async (): Promise<number | undefined> => {
    const isKnown = (await this.quantities.whenSettled()) && (await this.content.whenLoaded());
    return isKnown ? this.due.amount : undefined;
  };

  /** With an approval the order is paid with PayPal. */
  async clickCheckout(approval?: PaypalApproval): Promise<void> {
    const isHere = createSamePageCheck();
    if (!(await this.quantitiesStand()) || !isHere()) return;
    const before = this.clientInfo.getCurrentCheckedItemIds;
    this.checkLogin((justSignedIn) => {
      if (justSignedIn) this.ticks.adoptVisitorSelection(before);
      void this.toCheckout(justSignedIn, isHere, approval);
    }, true);
  }

  /** When the shop keeps another quantity than was wished, the customer sees that first. A sign-in gives the lines new ids. */
  private async quantitiesStand(): Promise<boolean> {
    if (!this.quantities.isPending) return true;
    if (this.content.isOpeningCheckout) return false;
    this.content.isOpeningCheckout = true;
    return this.quantities.whenSettled().finally(() => (this.content.isOpeningCheckout = false));
  }

  private async toCheckout(justSignedIn: boolean, isHere: () => boolean, approval?: PaypalApproval): Promise<void> {
    // the lines in view were the visitor's: the customer sees their own first
    if (this.content.isOpeningCheckout || (justSignedIn && this.content.view.tab === 'Limite')) return;
    this.content.isOpeningCheckout = true;
    try {
      // from now on the customer's own amounts and gifts count
      if (justSignedIn) await this.asker.whenNotified();
      if (!(await this.content.whenLoaded())) return;
      const gift = await this.gifts.checkGift();
      const part = await this.partToOrder();
      if (!gift || !part || !isHere()) return;
      const giftLine = gift.lineId ? [gift.lineId] : [];
      this.clientInfo.checkedItemIds = [...new Set([...this.clientInfo.getCurrentCheckedItemIds, ...giftLine])];
      this.content.clearLastCart();
      openPage(this.navCtrl, 'check-out', {
        ...approval,
        isSelectedCart: this.isSelectedCart,
        checkedOutItemIds: part.ids && this.handOver.store([...part.ids, ...giftLine]),
        stockOutGiftProduct: gift.soldOutGift && this.handOver.store(gift.soldOutGift),
      });
    } finally {
      this.content.isOpeningCheckout = false;
    }
  }

  /** Goods with shipping restrictions are ordered alone: without ids all that is ticked. Nothing when the lines don't come. */
  private async partToOrder(): Promise<{ ids?: number[] } | undefined> {
    if (this.content.view.tab !== 'Limite') return {};
    const lines = await this.content.loadAllSelected();
    return lines && { ids: lines.map(({ id }) => id) };
  }
}
