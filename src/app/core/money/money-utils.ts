import { Currency } from '../records/session';
import { multiply } from './multiply';
import { round } from './round';

type Amount = number | null | undefined;

/** The methods return 0 if the amount or the currency is missing. */
export class MoneyUtils {
  /** Rounds an amount to two decimals. */
  static getPriceScale(amount: number): number {
    return round(amount, 2);
  }

  /** Rounds an amount in this currency to the decimals of the currency. */
  static getLegalMoneyOfCurrency(currency: Currency | null | undefined, amount: Amount): number {
    return currency && amount != null ? round(amount, currency.scale) : 0;
  }

  /** Converts dollars to the currency, always with two decimals. */
  static getMoneyOfCurrencyNoSingle(currency: Currency | null | undefined, dollars: Amount): number {
    return currency && dollars != null ? round(multiply(round(dollars, 2), currency.rate), 2) : 0;
  }

  /** Converts dollars to the currency, with the decimals that screens show: 1234.56 yen become 1235. */
  static getMoneyOfCurrencyNoSingleRoundToInt(currency: Currency | null | undefined, dollars: Amount): number {
    return this.getLegalMoneyOfCurrency(currency, this.getMoneyOfCurrencyNoSingle(currency, dollars));
  }
}
