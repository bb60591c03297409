import type { Currency, Customer } from '../src/app/core/records/session';
import { Shelves } from './catalogue/shelves';
import currencies from './data/currencies.json' with { type: 'json' };

/** A customer with what only the server knows. */
export interface Account extends Customer {
  password: string;
  token: string;
}

export interface Session {
  /** Characters of the image code shown last. */
  imageCode?: string;
}

export interface CartLine {
  id: number;
  productId: number;
  qty: number;
}

/** Visitor ids start here, so that none is taken for a customer's. */
export const FIRST_VISITOR = 9_000_001;

/** Everything that the shop remembers. It starts the same each time and ends with the process. */
export class ShopState {
  readonly currencies: Currency[] = currencies;
  readonly accounts: Account[] = [
    {
      id: 1001,
      firstName: 'Mara',
      lastName: 'Lind',
      email: 'mara.lind@example.com',
      password: 'beads123',
      token: 'token-of-mara-lind',
      rating: { id: 2, name: 'Gold', discount: 0.95 },
      credit: 0,
    },
  ];
  readonly sessions = new Map<string, Session>();
  readonly carts = new Map<number, CartLine[]>();
  readonly shelves = new Shelves();

  private lastId = 50_000;
  private lastVisitor = FIRST_VISITOR - 1;

  newId(): number {
    return ++this.lastId;
  }

  newVisitor(): number {
    return ++this.lastVisitor;
  }

  cart(owner: number | undefined): CartLine[] {
    if (owner === undefined) return [];
    const lines = this.carts.get(owner) ?? [];
    this.carts.set(owner, lines);
    return lines;
  }

  byToken(token: string | undefined): Account | undefined {
    return this.accounts.find((account) => account.token === token);
  }
}
