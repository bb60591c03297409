import type { Currency } from '../src/app/core/records/session';
import {
  type Account,
  type AccountData,
  createAccount,
  FIRST_VISITOR_ID,
  initialAccounts,
  type OwnedCoupon,
  type Session,
} from './accounts';
import type { CartLine, GiftLine } from './cart/lines';
import { Stock } from './cart/stock';
import { SavedItemsStore } from './catalogue/saved-items';
import currencies from './data/currencies.json' with { type: 'json' };
import { LikedItems } from './discovery/liked-items';
import { pastOrders } from './orders/history';
import { OrderStore } from './orders/order-store';
import { ServiceDesk } from './tickets/desk';

/** An order at PayPal. The shop creates it, the customer approves it in PayPal's window, then the shop charges it. */
export interface PaypalOrder {
  amount: number;
  currency: string;
  /** PayPal's id of the customer who approved the order. */
  payerID?: string;
  /** Whether the shop has received the money. */
  isCharged?: boolean;
}

/** All data of the shop. It is the same at each start and is lost when the process ends. */
export class ShopState {
  readonly currencies: Currency[] = currencies;
  readonly accounts = initialAccounts();
  readonly sessions = new Map<string, Session>();
  readonly carts = new Map<number, CartLine[]>();
  /** The chosen free gift by cart owner. */
  readonly gifts = new Map<number, GiftLine>();
  readonly stock = new Stock();
  readonly savedItems = new SavedItemsStore();
  /** Projects and videos of the discovery tab that customers like. */
  readonly likedProjects = new LikedItems(1001, [301, 305, 309]);
  readonly likedVideos = new LikedItems(1001, [702, 801]);
  readonly orders = new OrderStore(pastOrders(this.accounts, this.currencies));
  readonly service = new ServiceDesk(this.accounts, ({ id }) => this.orders.of(id).map((order) => order.id));
  /** Gift cards for people without an account, by lower-case email address. */
  readonly unclaimedGiftCards = new Map<string, OwnedCoupon[]>();
  /** PayPal's orders by token. */
  readonly paypalOrders = new Map<string, PaypalOrder>();
  paypalFundingSources = ['paypal', 'card'];
  /** Result of the last card payment, by order id. */
  readonly cardPayments = new Map<string, 'paid' | 'declined'>();
  /** Customers who may set a new password, by request id. */
  readonly passwordResets = new Map<string, Account>();
  /** Link to the web site that was opened before the app was installed. The app asks for it at the first start. */
  deferredLink?: string;

  private lastId = 50_000;
  private lastCustomer = Math.max(...this.accounts.map(({ id }) => id));
  private lastVisitor = FIRST_VISITOR_ID - 1;

  newId(): number {
    return ++this.lastId;
  }

  newVisitor(): number {
    return ++this.lastVisitor;
  }

  /** Returns the lines of an owner's cart. Creates the cart if necessary. */
  cart(owner: number | undefined): CartLine[] {
    if (owner === undefined) return [];
    const lines = this.carts.get(owner) ?? [];
    this.carts.set(owner, lines);
    return lines;
  }

  /** Adds a quantity to the product's cart line, or creates the line, without any checks. Routes use `tryAddToCart`. */
  addToCart(owner: number, productId: number, qty: number): CartLine {
    const lines = this.cart(owner);
    const existing = lines.find((line) => line.productId === productId);
    if (existing) {
      existing.qty += qty;
      return existing;
    }
    const line = { id: this.newId(), productId, qty };
    lines.unshift(line);
    return line;
  }

  /** Creates an account. It gets the gift cards that were sent to its email address. */
  register(data: Omit<AccountData, 'id'>): Account {
    const coupons = [...(data.coupons ?? []), ...(this.unclaimedGiftCards.get(data.email.toLowerCase()) ?? [])];
    const created = createAccount({ ...data, coupons, id: ++this.lastCustomer, isNew: true });
    this.accounts.push(created);
    return created;
  }

  /** Deletes the account, so that its token and social accounts stop working. */
  removeAccount(customer: Account): void {
    this.accounts.splice(this.accounts.indexOf(customer), 1);
    this.carts.delete(customer.id);
  }

  byEmail(email: string | undefined): Account | undefined {
    return this.accounts.find((existing) => existing.email.toLowerCase() === email?.trim().toLowerCase());
  }

  /** Returns the account with this token, unless it is locked. */
  byToken(token: string | undefined): Account | undefined {
    return this.accounts.find((existing) => existing.token === token && !existing.locked);
  }
}
