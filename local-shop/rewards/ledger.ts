const DAY_MS = 86_400_000;

/** What came in is above 0, what went out below. */
export interface LedgerEntry {
  id: number;
  at: Date;
  amount: number;
  /** An English text that the dictionaries know; "{0}" in it stands for `about`. */
  description: string;
  argument: string;
}

/**
 * What a customer has of one thing, US dollars or points, and how it came to that:
 *
 *     customer.points.book(30, 'Add to Cart');
 *     customer.cash.book(-12.5, 'Used for order {0}', order.id);
 */
export class Ledger {
  private readonly entries: LedgerEntry[] = [];

  get balance(): number {
    // in whole hundredths, where nothing gets lost
    return this.entries.reduce((sum, { amount }) => sum + Math.round(100 * amount), 0) / 100;
  }

  /** Newest first. */
  get log(): LedgerEntry[] {
    return [...this.entries].reverse();
  }

  /** Answers false and books nothing when there is less than would go out. */
  book(amount: number, description: string, argument = '', daysAgo = 0): boolean {
    if (this.balance + amount < 0) return false;
    const at = new Date(Date.now() - daysAgo * DAY_MS);
    this.entries.push({ id: this.entries.length + 1, at, amount, description, argument });
    return true;
  }
}

/** How it came to be before the shop opened today; oldest first. */
export function ledgerOf(...past: [daysAgo: number, amount: number, description: string, argument?: string][]): Ledger {
  const ledger = new Ledger();
  for (const [daysAgo, amount, description, argument] of past) ledger.book(amount, description, argument, daysAgo);
  return ledger;
}
