import { LocalAmount, UsdAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import { MoneyUtils } from '../../../core/money/money-utils';
import { Currency } from '../../../core/records/session';
import { ClientInfo } from '../../../core/session/client-info';

/**
 * The order keeps the currency and the rate that it was placed with. Whoever has changed to another currency since sees
 * all else in that one, and would have to compare yen with dollars.
 */
export const currencyToShow = (ofOrder: Currency | undefined): Currency => {
  const { currency } = ClientInfo.instance;
  return ofOrder?.id === currency.id ? ofOrder : currency;
};

/** US dollars in the currency that an order is shown in. */
export const toOrderCurrency = (usd: UsdAmount | undefined, currency = ClientInfo.instance.currency): LocalAmount =>
  MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);

export const orderMoney = (usd: UsdAmount | undefined, currency: Currency = ClientInfo.instance.currency): string =>
  formatMoney(toOrderCurrency(usd, currency), false, false, currency);
