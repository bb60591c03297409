import { TranslateArgument } from '../../../core/i18n/translate';
import { formatMoney } from '../../../core/money/format-money';
import { MoneyUtils } from '../../../core/money/money-utils';
import { toPercent } from '../../../core/money/multiply';
import { CartStatistic } from '../../../core/records/cart';
import { ClientInfo } from '../../../core/session/client-info';

/** A tip about what a larger order would save, or what this one saves. */
export interface OrderTip {
  /** Text to translate, with placeholders for `args`. */
  text: string;
  args: TranslateArgument[];
  /** Whether the tip needs a link to the shop. */
  more?: boolean;
  /** Whether the tip needs a link to an explanation. */
  help?: boolean;
}

/** Returns the tip for an order, if there is one. Shipping has priority over the discount on goods. */
export const orderTip = (statistic: CartStatistic): OrderTip | undefined =>
  // skip a tip whose numbers are missing
  [shippingTip(statistic), quantityTip(statistic)].find((tip) => tip?.args.every(Boolean));

/** Returns the tip that names the quantity for the next discount on goods, or else the discount that the order has. */
function quantityTip({ freightActivity }: CartStatistic): OrderTip | undefined {
  const {
    openBatchWholeOff: hasQuantityDiscount,
    batchWholeOffPromotes: steps = [],
    showOneBatch: isOnlyStepAhead,
  } = freightActivity ?? {};
  // if there are two steps, the first one has been reached
  const step = steps[1] ?? steps[0];
  if (!hasQuantityDiscount || !step) return undefined;
  if (steps.length === 1 && !isOnlyStepAhead) {
    return {
      text: 'Congratulations, your order has already received a {0}% discount! ',
      args: [step.discount],
    };
  }
  return { text: 'Buy {0} qty to get a {1}% discount! ', args: [step.startBatch, step.discount], more: true };
}

/** Returns the tip about the shipping discount that the order has, or else about the amount missing for the next one. */
function shippingTip({
  freightActivity,
  noVolumeProductAmount: eligibleAmountUsd,
  totalWeight,
}: CartStatistic): OrderTip | undefined {
  const { selectedRebate: reachedRebate, zvRebate } = freightActivity ?? {};
  if (reachedRebate) {
    const { rebate, weightLimite, handlingFee = 0 } = reachedRebate;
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

  const nextRebate = zvRebate?.[0];
  const missingUsd = nextRebate ? nextRebate.minPrice - eligibleAmountUsd : 0;
  // ignore an amount that is 0 after rounding
  if (
    !nextRebate ||
    !missingUsd ||
    MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(ClientInfo.instance.currency, missingUsd) <= 0
  ) {
    return undefined;
  }
  const { rebate, weightLimite, handlingFee = 0 } = nextRebate;
  // `translate()` puts the money into a span of the class `amount`
  const amount = `amount::${money(missingUsd)}`;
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

const money = (dollars: number) => formatMoney(dollars, /* withoutSign */ false, /* convert */ true);
const percentOff = (rebate: number) => '{0}% off'.zvtranslate(String(toPercent(rebate)));
