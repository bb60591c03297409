const DAY_MS = 86_400_000;

/** A change of a balance. */
export interface LedgerEntry {
  id: number;
  at: Date;
  /** Positive for income, negative for spending. */
  amount: number;
  /** An English text with a translation. `argument` replaces "{0}". */
  description: string;
  argument: string;
}

/**
 * A balance in US dollars or points with all its changes:
 *
 *     customer.points.book(30, 'Add to Cart');
 *     customer.cash.book(-12.5, 'Used for order {0}', order.id);
 */
export class Ledger {
  private readonly entries: LedgerEntry[] = [];

  get balance(): number {
    // add whole cents to avoid rounding errors
    return this.entries.reduce((sum, { amount }) => sum + Math.round(100 * amount), 0) / 100;
  }

  /** Newest first. */
  get log(): LedgerEntry[] {
    return [...this.entries].reverse();
  }

  /** Changes the balance. Returns false and changes nothing if the balance would become negative. */
  book(amount: number, description: string, argument = '', daysAgo = 0): boolean {
    if (this.balance + amount < 0) return false;
    const at = new Date(Date.now() - daysAgo * DAY_MS);
    this.entries.push({ id: this.entries.length + 1, at, amount, description, argument });
    return true;
  }
}

/** Returns a ledger with these past changes, oldest first. */
export function ledgerOf(...past: [daysAgo: number, amount: number, description: string, argument?: string][]): Ledger {
  const ledger = new Ledger();
  for (const [daysAgo, amount, description, argument] of past) ledger.book(amount, description, argument, daysAgo);
  return ledger;
}
