import { TranslateArgument } from '../../../core/i18n/translate';
import { formatMoney } from '../../../core/money/format-money';
import { MoneyUtils } from '../../../core/money/money-utils';
import { toPercent } from '../../../core/money/multiply';
import { CartStatistic } from '../../../core/records/cart';
import { ClientInfo } from '../../../core/session/client-info';

/** What a larger order would save, or what this one has saved already. */
export interface OrderTip {
  /** A text of the dictionary and what goes into it. */
  text: string;
  args: TranslateArgument[];
  /** There is more to gain: the way back to the shop. */
  more?: boolean;
  /** It needs an explanation. */
  help?: boolean;
}

/** Shipping comes before the discount on the goods. A tip without its figures says nothing. */
export const orderTip = (statistic: CartStatistic): OrderTip | undefined =>
  [shippingTip(statistic), quantityTip(statistic)].find((tip) => tip?.args.every(Boolean));

function quantityTip({ freightActivity }: CartStatistic): OrderTip | undefined {
  const { openBatchWholeOff, batchWholeOffPromotes: steps = [], showOneBatch } = freightActivity ?? {};
  // of several the first one has been reached
  const step = steps[1] ?? steps[0];
  if (!openBatchWholeOff || !step) return undefined;
  if (steps.length === 1 && !showOneBatch) {
    return {
      text: 'Congratulations, your order has already received a {0}% discount! ',
      args: [step.discount],
    };
  }
  return { text: 'Buy {0} qty to get a {1}% discount! ', args: [step.startBatch, step.discount], more: true };
}

function shippingTip({ freightActivity, noVolumeProductAmount, totalWeight }: CartStatistic): OrderTip | undefined {
  const { selectedRebate: reached, zvRebate } = freightActivity ?? {};
  if (reached) {
    const { rebate, weightLimite, handlingFee = 0 } = reached;
    if (rebate < 1) return { text: "Congratulations! You've got {0} shipping.", args: [percentOff(rebate)] };
    if (!weightLimite) {
      return { text: "Congratulations! You've got FREE shipping.(handling fee: {0}/kg).", args: [money(handlingFee)] };
    }
    if (totalWeight <= 1000 * weightLimite) return { text: "Congratulations! You've got FREE shipping.", args: [] };
    return {
      text: 'Free shipping is limited to {0} kg, you will be charged the overweight fee for excess weight. ',
      args: [weightLimite],
      help: true,
    };
  }

  const next = zvRebate?.[0];
  const missing = next ? next.minPrice - noVolumeProductAmount : 0;
  // less than the smallest coin is nothing
  if (
    !next ||
    !missing ||
    MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(ClientInfo.instance.currency, missing) <= 0
  ) {
    return undefined;
  }
  const { rebate, weightLimite, handlingFee = 0 } = next;
  const amount = `amount::${money(missing)}`;
  if (rebate < 1) {
    return { text: 'Add {0} more to get {1} shipping ! ', args: [amount, percentOff(rebate)], more: true };
  }
  if (!weightLimite) {
    const text = 'Add {0} more to get FREE shipping (handling fee: {1}/kg) ! ';
    return { text, args: [amount, money(handlingFee)], more: true };
  }
  const limit = '(with weight < {0}kg)'.zvtranslate(weightLimite);
  return { text: 'Add {0} more {1} to get FREE shipping ! ', args: [amount, limit], more: true };
}

const money = (dollars: number) => formatMoney(dollars, false, true);
const percentOff = (rebate: number) => '{0}% off'.zvtranslate(String(toPercent(rebate)));
