import { TestBed } from '@angular/core/testing';
import { ModalController } from '../app/core/overlay-controllers';
import { PaymentType } from '../app/core/records/payment';
import { ClientInfo } from '../app/core/session/client-info';
import { SessionWatcher } from '../app/core/session/session-watcher.service';
import { openSignIn } from '../app/core/session/sign-in-opener';
import { CheckOutPage } from '../app/features/checkout/check-out.page';
import { AddressRole } from '../app/features/checkout/checkout-addresses.service';
import { CreditPage } from '../app/features/payment/cards/credit.component';
import { PcardPage } from '../app/features/payment/cards/pcard.component';
import { PaymentPage } from '../app/features/payment/payment.page';
import { PaypalPage } from '../app/features/payment/paypal/paypal.component';
import { Connection } from './connection';
import { Phone, Query } from './phone';
import { Random } from './random';
import { addressRecord, dueOf, Order, Outcome, PAID, Server } from './server';

export const METHODS = {
  PayPal: { type: PaymentType.PAYPAL, panel: PaypalPage },
  card: { type: PaymentType.PCart, panel: PcardPage },
  'other card': { type: PaymentType.PINGPON, panel: CreditPage },
};

export interface Payment extends Outcome {
  method: keyof typeof METHODS;
  /** Whether the customer closes the window before it ends by itself, after paying there if the money is taken. */
  isClosedByHand?: boolean;
  /** Whether the customer pays only a half now. */
  isHalf?: boolean;
}

/** How long the customer stays in the window of PayPal or a card company. */
const IN_WINDOW_MS = 3000;

/** A customer on the way from the checkout to the paid order. Compares all that the app says with the server's books. */
export class Visit {
  /** What the customer can complain of. */
  readonly faults: string[] = [];
  /** What happened, in words. */
  readonly story: string[] = [];
  readonly server = new Server();
  /** How the next payments go. */
  payment: Payment = { ...PAID, method: 'card' };
  connection!: Connection;
  /** Whether nothing is left to do for the customer. */
  isOver = false;

  private readonly session = ClientInfo.instance;
  private readonly startedAt = Date.now();
  /** What the screen showed as each customer last ordered. */
  private readonly shown: Record<number, ReturnType<Visit['read']>> = {};
  /** Orders that were placed here. */
  private readonly orders: Order[] = [];
  private phone!: Phone;
  /** The order to pay. */
  private order?: Order;
  /** What was left to pay as the customer last paid, after everything that was still to be counted. */
  private dueAtTap = 0;
  /** Whether the customer knew then that an earlier payment might still arrive. */
  private wasWarned = true;
  /** Whether the app has told the customer since then how that payment ended, or that it doesn't know. */
  private isWarned = true;
  /** Payments that the customer has made and the server has not taken. */
  private openPayments = 0;
  /** Whether the app has said that all is paid. */
  private isThanked = false;

  constructor(private readonly random: Random) {
    localStorage.clear();
    Object.assign(this.session, { customer: { id: 1 }, expiredCustomerId: undefined, checkedItemIds: [11, 12] });
    this.server.onOrder = (order) => this.checkOrder(order);
    this.server.onPayment = (order, usd) => this.checkPayment(order, usd);
    this.startApp();
  }

  private startApp(): void {
    const { troubleOf = () => undefined } = this.connection ?? {};
    this.connection = new Connection(this.server, this.random, (line) => this.log(line));
    this.connection.troubleOf = troubleOf;
    const onToast = (text: string) => this.checkToast(text);
    this.phone = new Phone(this.connection, onToast, (path, query) => this.goOnAt(path, query));
  }

  private log(line: string): void {
    this.story.push(`${((Date.now() - this.startedAt) / 1000).toFixed(1).padStart(6)} s  ${line}`);
  }

  private fail(fault: string): void {
    this.log(`FAULT: ${fault}`);
    this.faults.push(fault);
  }

  pass(ms: number): Promise<void> {
    return this.phone.pass(ms);
  }

  /** @param query names the approval if the customer comes from PayPal */
  openCheckout(query: Query = {}): void {
    const page = this.phone.open(CheckOutPage, query);
    // parts of its template, which have no objections
    const shipping = { validAllData: () => true, scrollToMethods: () => undefined };
    Object.assign(page, { shipping, cashCoupon: { options: { loading: false } } });
    page.ionViewWillEnter();
  }

  openPayment(order: Order, query: Query = {}): void {
    this.order = order;
    const page = this.phone.open(PaymentPage, { orderId: `${order.id}`, ...query });
    page.details.couponLoader = { loading: false };
    page.ionViewWillEnter();
  }

  // what the app and the server do

  private get customerId(): number {
    return this.session.lastCustomerId!;
  }

  private get ownOrders(): Order[] {
    return this.orders.filter(({ customerId }) => customerId === this.customerId);
  }

  private checkOrder(order: Order): void {
    const shown = this.shown[order.customerId];
    const due = dueOf(order);
    this.log(`   the server has order ${order.id} for ${order.total}, due ${due}, to address ${order.address}`);
    if (this.orders.some(({ customerId }) => customerId === order.customerId)) this.fail('ordered twice');
    this.orders.push(order);
    // the app can't know what has changed since its last request
    const { knownAtOrder } = this.connection;
    const isKnown = (endpoint: string) => this.server.changedAt < Math.max(shown.at, knownAtOrder[endpoint] ?? 0);
    if (order.address !== shown.address || order.billAddress !== shown.billAddress) {
      if (isKnown('checkout/checkCart')) this.fail('ordered to another address than shown');
    } else if (order.total !== shown.total || due !== shown.due) {
      if (isKnown('checkout/shippingMethodList149')) this.fail('ordered for another amount than shown');
    }
  }

  private checkPayment(order: Order, usd: number): void {
    const { says, balanceAfter, moneyAfter } = this.server.outcome;
    const delays = `money after ${moneyAfter / 1000} s, cash balance after ${balanceAfter / 1000} s`;
    this.log(`   the server takes ${usd}, says "${says}", and counts ${delays}`);
    // cash balance that is not counted yet pays only what is left then, so the customer can't lose it
    const payments = order.payments.filter(({ source, countedAt }) => source === 'money' || countedAt <= Date.now());
    if (usd > dueOf({ ...order, payments }) + 0.01 && !this.wasWarned) this.fail('paid twice without a warning');
    if (!this.openPayments--) this.fail('paid twice with one tap');
  }

  private checkToast(text: string): void {
    this.log(`   "${text}"`);
    const order = this.order ?? this.ownOrders[0];
    const due = order && dueOf(order);
    if (text.includes('No order has arrived')) {
      if (this.ownOrders.length) this.fail('"no order" though there is one');
      if (this.connection.pendingOrders.includes(this.customerId)) this.fail('"no order" though one may still arrive');
    } else if (text.includes('No payment has arrived')) {
      this.isWarned = true;
      if (!dueOf(order, this.connection.knownAt['payment/center']))
        this.fail('"no payment" though the app knows of it');
    } else if (text.includes('this part has been paid')) {
      const isMoneyMissing = order.payments.some(
        ({ source, countedAt }) => source === 'money' && countedAt > Date.now(),
      );
      if (due < dueOf(order, Date.now()) && (!due || isMoneyMissing)) this.fail('"pay the rest" of what has been paid');
    } else if (text.includes('has not gone through')) {
      if (due < (this.order ? this.dueAtTap : order.total) - 0.01) this.fail('"not paid" though it has been paid');
    }
  }

  /** The page leads to another one. */
  private goOnAt(path: string, query: Query): void {
    this.log(`-> ${path}${query['isPart'] ? ' for a part' : ''}`);
    const { page, isAway } = this.phone;
    if (!page || isAway) this.fail('leads away from another page');
    const order = query['orderId'] ? this.server.order(query['orderId']) : undefined;
    const isLost = order ? !this.ownOrders.includes(order) : this.ownOrders.length > 0;
    if (page instanceof CheckOutPage && isLost) this.fail('leads away without the order');
    this.phone.close();
    if (path.includes('payment-complete')) {
      this.isWarned = true;
      const isPaid = query['isPart'] ? dueOf(order!) < this.dueAtTap : !dueOf(order!);
      if (!isPaid) this.fail('"thank you" though it has not been paid');
      this.isThanked = !query['isPart'];
      // until the money is counted, the customer may open the payment again
      this.isOver = this.isThanked && !dueOf(order!, Date.now());
    } else if (path === '/payment') this.openPayment(order!, query);
    else this.isOver = !this.order;
  }

  // what the customer does

  /** Does what the screen offers: signs in, loads again, orders, pays, or looks for an order or a payment. */
  tap(): void {
    const { page, closeSignIn, covers, isAway } = this.phone;
    if (this.isOver) return;
    if (closeSignIn) {
      this.signIn(this.session.expiredCustomerId ?? 1);
      closeSignIn();
    } else if (covers || isAway) return;
    else if (page instanceof CheckOutPage) this.tapCheckout(page);
    else if (page) this.tapPayment(page);
    else this.openPayment(this.order!);
  }

  private tapCheckout(page: CheckOutPage): void {
    const { content, placement } = page;
    const failed = [content.check, content.items, content.methods].find(({ error: failure }) => failure);
    if (failed) {
      this.log('The customer loads the checkout again.');
      if (failed === content.check) content.load('first-load');
      else failed.load('first-load');
    } else if (placement.isBusy) return;
    else if (placement.isOutcomeUnknown) {
      this.log('The customer looks for their order.');
      placement.searchOrder();
    } else if (!page.isPlaceOrderDisable) {
      const { total, due, address } = (this.shown[this.customerId] = this.read(page));
      this.log(`The customer orders for ${total}, due ${due}, to address ${address}.`);
      void page.clickPlaceOrder();
    }
  }

  private read({ content, summary }: CheckOutPage) {
    const [address, billAddress] = [content.address?.id, content.billAddress?.id];
    return { at: Date.now(), address, billAddress, total: summary?.total, due: summary?.stillNeed };
  }

  private tapPayment(page: PaymentPage): void {
    const { details: desk, flow: run } = page;
    if (this.order!.customerId !== this.customerId) return;
    if (page.isFailed) {
      this.log('The customer loads the payment again.');
      run.load('first-load');
    } else if (!desk.due || run.isPaying) return;
    else if (desk.isPaid) this.isOver = true;
    else if (run.isOutcomeUnknown) {
      this.log('The customer looks for their payment.');
      run.checkNow();
    } else if (desk.methods.error && !desk.isCoveredByCredits) {
      this.log('The customer loads the payment methods again.');
      desk.methods.load('invalidated');
    } else if (this.isThanked) {
      if (desk.isReady && !run.isLastPaymentPending) this.fail('asks for money after "thank you"');
    } else if (desk.isReady) this.pay(page);
  }

  switchCashBalance(): void {
    const { page, covers, closeSignIn, isAway } = this.phone;
    if (!(page instanceof PaymentPage) || covers || closeSignIn || isAway) return;
    if (!page.details.due || page.flow.isPaying || page.details.isPaid) return;
    this.log('The customer switches the use of the cash balance on or off.');
    page.details.setCredits({ isUseCash: !page.details.credits.isUseCash });
  }

  private pay(page: PaymentPage): void {
    const { details: desk, flow: run } = page;
    const { method, isClosedByHand, isHalf, isTaken } = this.payment;
    this.server.outcome = this.payment;
    this.dueAtTap = dueOf(this.order!);
    this.wasWarned = this.isWarned || run.isLastPaymentPending || this.dueAtTap === dueOf(this.order!, Date.now());
    this.isWarned = false;
    this.openPayments++;
    const { usd } = desk.due!;
    const part = isHalf ? Math.round(usd / 2) : usd;
    this.log(`The customer pays ${desk.info.needToPayAmount}${usd ? `, ${part} of it by ${method}` : ''}.`);
    if (desk.isCoveredByCredits) return void page.toPaymentCompletePage();

    desk.selectMethod(METHODS[method].type);
    const panel = this.phone.create<PaypalPage | PcardPage | CreditPage>(METHODS[method].panel);
    if (part !== usd) panel.typedAmount = `${part}`;
    const { connection } = this;
    if (panel instanceof PaypalPage) {
      const approve = (nonce: string) => connection.isOpen && panel.captureApproved({ nonce } as never);
      const order = panel.createOrder();
      order.then((nonce) => setTimeout(() => approve(nonce), IN_WINDOW_MS)).catch(() => undefined);
    } else {
      const payThere = () => {
        if (!this.phone.cardPage) return;
        const loaded = isClosedByHand && !isTaken ? undefined : this.server.payByCard(this.phone.cardPage);
        if (isClosedByHand) this.log('The customer closes the window.');
        this.phone.endCardPage(isClosedByHand ? undefined : loaded);
      };
      // the window opens late if the amount due must be loaded again
      void panel.toPaymentCompletePage().then(() => setTimeout(payThere, IN_WINDOW_MS));
    }
  }

  /** The checkout, if the customer can change something there. */
  private get checkout(): CheckOutPage | undefined {
    const { page, covers, closeSignIn, isAway } = this.phone;
    const canChange = page instanceof CheckOutPage && !covers && !closeSignIn && !isAway;
    return canChange && !page.content.check.error ? page : undefined;
  }

  chooseAddress(side: AddressRole): void {
    const { addresses, content } = this.checkout ?? {};
    if (!addresses || !content?.address || addresses.isBusy || addresses.isLocked) return;
    const ids = [0, 1, 2].map((more) => 10 * this.customerId + more);
    const id = this.random(ids.filter((known) => known !== content[side]?.id));
    this.log(`The customer chooses ${id} as ${side}.`);
    // the compiler still checks the name of a private method in brackets
    addresses['selectAddress'](addressRecord(id), side);
  }

  chooseShippingMethod(): void {
    const { choice } = this.checkout ?? {};
    if (!choice?.needInfo) return;
    const method = this.random(choice.needInfo.shippingMethodList);
    this.log(`The customer chooses shipping method ${method.deliveryId}.`);
    choice.clickSelectShippingMethod(method);
  }

  /** Opens another page over this one, or comes back from it. */
  leaveOrReturn(): void {
    const { page, isAway, isBusy, closeSignIn } = this.phone;
    if (!page || isBusy || closeSignIn) return;
    this.log(isAway ? 'The customer comes back.' : 'The customer opens another page over this one.');
    if (isAway) this.phone.enter();
    else this.phone.goAway();
  }

  async layPhoneAside(): Promise<void> {
    this.log('The customer lays the phone aside for 70 s.');
    await this.pass(70_000);
    if (!this.phone.isAway && !this.phone.closeSignIn) this.phone.enter();
  }

  /** Waits a little, then opens a card form and closes it without paying. */
  async openCardForm(): Promise<void> {
    await this.pass(8000);
    this.payment = { ...PAID, says: 'not paid', isTaken: false, method: 'card', isClosedByHand: true };
    this.tap();
  }

  reopenPayment(): void {
    if (!(this.phone.page instanceof PaymentPage) || this.phone.isBusy || this.phone.closeSignIn) return;
    this.log('The customer leaves the payment and opens it again.');
    this.openPayment(this.order!);
  }

  /** The system ends the app, perhaps behind a window in which the customer is just paying. */
  restartApp(): void {
    if (!this.order || this.isOver) return;
    this.log('The app ends and is started again.');
    const { cardPage } = this.phone;
    this.phone.kill();
    if (cardPage) this.server.payByCard(cardPage);
    this.startApp();
    this.openPayment(this.order);
  }

  signIn(id: number): void {
    if (this.phone.isBusy || this.session.customerId === id) return;
    this.phone.closeSignIn?.();
    this.log(`Customer ${id} signs in.`);
    Object.assign(this.session, { customer: { id }, expiredCustomerId: undefined });
  }

  expireSignIn(): void {
    if (!this.phone.page || !this.session.isLogin()) return;
    this.log('The sign-in expires.');
    Object.assign(this.session, { customer: undefined, expiredCustomerId: this.customerId });
    void TestBed.inject(SessionWatcher).notifyAfter(openSignIn(TestBed.inject(ModalController), {}));
  }

  /** The customer, or the shop, changes something that this phone doesn't know of. */
  changeElsewhere(what: 'price' | 'address'): void {
    const account = this.server.account(this.customerId);
    this.log(`Another ${what} holds from now on.`);
    this.server.change(() => {
      if (what === 'price') account.lines.forEach((line) => (line.price += 1));
      else account.address = 10 * this.customerId + ((account.address + 1) % 3);
    });
  }

  /** From now on everything works, and the customer does what the screen offers: that must lead to the end. */
  async finish(): Promise<this> {
    this.connection.troubleOf = () => undefined;
    this.payment = { ...PAID, method: 'card' };
    for (let taps = 0; taps < 60 && !this.isOver; taps++) {
      this.signIn(this.order?.customerId ?? 1);
      if (this.phone.isAway) this.leaveOrReturn();
      await this.pass(100);
      this.tap();
      await this.pass(5000);
    }
    if (!this.isOver) this.fail('the customer is stuck');
    // late responses must not lead anywhere
    await this.pass(100_000);
    if (this.phone.covers) this.fail('a loading indicator stays');
    this.phone.kill();
    TestBed.resetTestingModule();
    vi.clearAllTimers();
    return this;
  }
}
