import { Currency } from '../records/session';
import { multiply } from './multiply';
import { round } from './round';

type Amount = number | null | undefined;

/** Amounts travel in US dollars; these turn them into the customer's currency, in numbers without its sign. */
export class MoneyUtils {
  static getPriceScale(amount: number): number {
    return round(amount, 2);
  }

  /** An amount that is in the currency already, with the decimals that the currency has. */
  static getLegalMoneyOfCurrency(currency: Currency | null | undefined, amount: Amount): number {
    return currency && amount != null ? round(amount, currency.scale) : 0;
  }

  static getMoneyOfCurrencyNoSingle(currency: Currency | null | undefined, dollars: Amount): number {
    return currency && dollars != null ? round(multiply(round(dollars, 2), currency.rate), 2) : 0;
  }

  /** What screens show: 1234.56 yen become 1235. */
  static getMoneyOfCurrencyNoSingleRoundToInt(currency: Currency | null | undefined, dollars: Amount): number {
    return this.getLegalMoneyOfCurrency(currency, this.getMoneyOfCurrencyNoSingle(currency, dollars));
  }
}
