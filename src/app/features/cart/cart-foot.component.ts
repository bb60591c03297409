import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { HandOver } from '../../core/hand-over';
import { Asker } from '../../core/session/asker.service';
import { fromHere } from '../../core/util/from-here';
import { openPage } from '../../core/util/open-page';
import { AppSharedModule } from '../../shared/app-shared';
import { BasePage } from '../../shared/base/base-page';
import { SayDirective } from '../../shared/directives/say.directive';
import { PriceComponent } from '../../shared/price/price.component';
import { CartContent } from './cart-content.service';
import { CartDue } from './cart-due.service';
import { CartGift } from './cart-gift.service';
import { CartQuantities } from './cart-quantities.service';
import { CartTicks } from './cart-ticks.service';
import { CartPaypalComponent } from './pieces/paypal/cart-paypal.component';
import { PaypalApproval } from './pieces/paypal/paypal-buttons.component';

/** What there is to pay, and the way to the checkout. */
@Component({
  selector: 'app-cart-foot',
  imports: [AppSharedModule, CartPaypalComponent, PriceComponent, SayDirective],
  templateUrl: './cart-foot.component.html',
  styleUrl: './cart-foot.component.css',
  host: { class: 'zv-foot', role: 'contentinfo' },
})
export class CartFootComponent extends BasePage {
  readonly content = inject(CartContent);
  readonly due = inject(CartDue);

  private readonly gifts = inject(CartGift);
  private readonly ticks = inject(CartTicks);
  private readonly quantities = inject(CartQuantities);
  private readonly handOver = inject(HandOver);
  private readonly asker = inject(Asker);
  /** The cart of the second storefront. */
  private readonly isSelectedCart = inject(ActivatedRoute).snapshot.queryParams['isSelected'];

  /** The amount may be another one in a moment. */
  get isBusy(): boolean {
    return this.content.loading || this.quantities.isBusy;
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
    const isKnown = (await this.quantities.settled()) && (await this.content.settled());
    return isKnown ? this.due.amount : undefined;
  };

  /** With an approval the order is paid with PayPal. */
  async clickCheckout(approval?: PaypalApproval): Promise<void> {
    const isHere = fromHere();
    if (!(await this.quantitiesStand()) || !isHere()) return;
    const before = this.clientInfo.getCurrentCheckedItemIds;
    this.checkLogin((justSignedIn) => {
      if (justSignedIn) this.ticks.takeOver(before);
      void this.toCheckout(justSignedIn, isHere, approval);
    }, true);
  }

  /** When the shop keeps another quantity than was wished, the customer sees that first. A sign-in gives the lines new ids. */
  private async quantitiesStand(): Promise<boolean> {
    if (!this.quantities.isBusy) return true;
    if (this.content.isLeaving) return false;
    this.content.isLeaving = true;
    return this.quantities.settled().finally(() => (this.content.isLeaving = false));
  }

  private async toCheckout(justSignedIn: boolean, isHere: () => boolean, approval?: PaypalApproval): Promise<void> {
    // the lines in view were the visitor's: the customer sees their own first
    if (this.content.isLeaving || (justSignedIn && this.content.view.tab === 'Limite')) return;
    this.content.isLeaving = true;
    try {
      // from now on the customer's own amounts and gifts count
      if (justSignedIn) await this.asker.told();
      if (!(await this.content.settled())) return;
      const gift = await this.gifts.checkGift();
      const part = await this.partToOrder();
      if (!gift || !part || !isHere()) return;
      const giftLine = gift.line ? [gift.line] : [];
      this.clientInfo.checkedItemIds = [...new Set([...this.clientInfo.getCurrentCheckedItemIds, ...giftLine])];
      this.content.forgetLast();
      openPage(this.navCtrl, 'check-out', {
        ...approval,
        isSelectedCart: this.isSelectedCart,
        checkedOutItemIds: part.ids && this.handOver.give([...part.ids, ...giftLine]),
        stockOutGiftProduct: gift.missed && this.handOver.give(gift.missed),
      });
    } finally {
      this.content.isLeaving = false;
    }
  }

  /** Goods with shipping restrictions are ordered alone: without ids all that is ticked. Nothing when the lines don't come. */
  private async partToOrder(): Promise<{ ids?: number[] } | undefined> {
    if (this.content.view.tab !== 'Limite') return {};
    const lines = await this.content.allTicked();
    return lines && { ids: lines.map(({ id }) => id) };
  }
}
