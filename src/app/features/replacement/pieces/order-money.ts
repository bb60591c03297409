import { moneyText } from '../../../core/money/money-text';
import { MoneyUtils } from '../../../core/money/money-utils';
import { Local, Usd } from '../../../core/money/units';
import { Currency } from '../../../core/records/session';
import { ClientInfo } from '../../../core/session/client-info';

/** US dollars in the currency that the order was placed in, whatever the customer uses now. */
export const inOrder = (usd: Usd | undefined, currency = ClientInfo.instance.currency): Local =>
  MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);

export const orderMoney = (usd: Usd | undefined, currency: Currency = ClientInfo.instance.currency): string =>
  moneyText(inOrder(usd, currency), false, false, currency);
