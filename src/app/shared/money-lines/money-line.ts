/** A translated line of a price summary, such as "Shipping". */
export interface MoneyLine {
  /** HTML. */
  label: string;
  amount: string;
  note?: string;
  /** How the line looks: a discount, a subtotal, the total, or an amount that is still to be paid. */
  kind?: MoneyKind;
  onHelpClick?: () => void;
}

type MoneyKind = 'less' | 'sum' | 'total' | 'due';

/** Short form of a `MoneyLine`, for `toMoneyLines()`, which leaves it out unless `isShown`. */
export type MoneyRow = [isShown: boolean, label: string, amount: string, kind?: MoneyKind, more?: Partial<MoneyLine>];

/** Returns a text such as " (10% off)", empty for 0. */
export const percentOffText = (percent: number): string =>
  percent > 0 ? ` (${'{0}% off'.zvtranslate(String(percent))})` : '';

/** Returns the discount on the shipping cost in percent. A VIP discount of 100 means that the customer has none. */
export function shippingDiscount(percent = 0, vipPercent = 0): number {
  const vip = vipPercent > 0 && vipPercent < 100 ? vipPercent : 0;
  return Math.min(100, Math.max(0, percent) + vip);
}

/**
 * Returns the label for the taxes of an order.
 * @param otherFees whether some or all of the taxes are fees other than value-added tax
 */
export function taxText(percent: number | string, otherFees?: 'some' | 'all'): string {
  if (otherFees === 'all') return 'Taxes (Other Tax Fees)'.zvtranslate();
  return (otherFees ? 'Taxes ({0}% VAT + Other Tax Fees)' : 'VAT({0}%)').zvtranslate(String(percent));
}

export const isPositive = (amount?: number | null): amount is number => amount != null && amount > 0;

export const toMoneyLines = (rows: MoneyRow[]): MoneyLine[] =>
  rows.filter(([isShown]) => isShown).map(([, label, amount, kind, more]) => ({ label, amount, kind, ...more }));
