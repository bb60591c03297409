import { MoneyUtils } from '../../src/app/core/money/money-utils';
import type { Currency } from '../../src/app/core/records/session';

/** An amount in US dollars as it is shown in the currency, rounded by the app's own rule so that the two agree. */
export const displayAmount = (usd: number, currency: Currency): number =>
  MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
