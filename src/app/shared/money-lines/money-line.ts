/** A line of what something costs, in the customer's language. */
export interface MoneyLine {
  /** HTML. */
  label: string;
  amount: string;
  /** Stands below the amount, small. */
  note?: string;
  /** It makes the order cheaper, sums it up, or is still open. */
  kind?: MoneyKind;
  /** Opens what explains it. */
  onHelpClick?: () => void;
}

type MoneyKind = 'less' | 'sum' | 'total' | 'due';

/** A line that may not be there. */
export type MoneyRow = [isShown: boolean, label: string, amount: string, kind?: MoneyKind, more?: Partial<MoneyLine>];

/** Behind an amount: how much has been taken off; nothing for 0. */
export const percentOffText = (percent: number): string =>
  percent > 0 ? ` (${'{0}% off'.zvtranslate(String(percent))})` : '';

/** What an order's taxes are called. `other` says what they hold besides value-added tax, or that they hold only that. */
export function taxText(percent: number | string, otherFees?: 'some' | 'all'): string {
  if (otherFees === 'all') return 'Taxes (Other Tax Fees)'.zvtranslate();
  return (otherFees ? 'Taxes ({0}% VAT + Other Tax Fees)' : 'VAT({0}%)').zvtranslate(String(percent));
}

export const isPositive = (amount?: number | null): amount is number => amount != null && amount > 0;

export const toMoneyLines = (rows: MoneyRow[]): MoneyLine[] =>
  rows.filter(([isShown]) => isShown).map(([, label, amount, kind, more]) => ({ label, amount, kind, ...more }));
