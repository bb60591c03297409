import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import { MoneyUtils } from '../../../core/money/money-utils';
import { Currency } from '../../../core/records/session';
import { ClientInfo } from '../../../core/session/client-info';

/**
 * Returns the currency in which to show an order: with the exchange rate of the order, unless the customer has switched to
 * another currency since.
 */
export const currencyToShow = (orderCurrency: Currency | undefined): Currency => {
  const { currency } = ClientInfo.instance;
  return orderCurrency?.id === currency.id ? orderCurrency : currency;
};

/** Converts US dollars to the currency in which the order is shown. Returns 0 for a missing price, or its multiple `NaN`. */
export const toOrderCurrency = (usd: UsdAmount | undefined, currency = ClientInfo.instance.currency): LocalAmount =>
  MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd || 0);

/** Formats US dollars in the currency in which the order is shown. */
export const orderMoney = (usd: UsdAmount | undefined, currency: Currency = ClientInfo.instance.currency): string =>
  formatMoney(toOrderCurrency(usd, currency), false, false, currency);
