import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { UsdAmount } from '../../../core/money/amount-types';
import { round } from '../../../core/money/round';
import { UsaTariffSetting } from '../../../core/records/checkout';
import { includesId, Parcel } from './parcel';

/**
 * Whether the customer has to pay duty in the United States: if the parcel goes there by certain methods, and the shop
 * doesn't pay it (`isFreeDuty`).
 */
export function owesUsDuty(parcel: Parcel): boolean {
  const setting = parcel.orderData.usaTariffSetting;
  return (
    !!setting?.usTariff &&
    !parcel.isFreeDuty &&
    parcel.goesTo(UNITED_STATES) &&
    includesId(setting.uSTariffShippingId, parcel.method.deliveryId)
  );
}

/** Values of `usTariffCommentsCond`: the basic customs procedure is enough below or above `uSTariffCommentsMoney`. */
const BASIC_BELOW_LIMIT = 1;
const BASIC_ABOVE_LIMIT = 2;

const shareOf = (value: UsdAmount, percent: number | undefined): UsdAmount => round((value * (percent ?? 0)) / 100, 2);

/** Estimates what customs and the carrier will charge for a parcel to the United States. */
export function usDutyEstimate({ declaredUsd, method, orderData }: Parcel): UsdAmount {
  const setting = orderData.usaTariffSetting;
  if (!setting) return 0;
  const declared = round(declaredUsd, 2);
  const { uSTariffCommentsMoney: limit = 0 } = setting;
  const condition = Number(setting.usTariffCommentsCond);
  if (condition !== BASIC_BELOW_LIMIT && condition !== BASIC_ABOVE_LIMIT) return 0;

  const duty = shareOf(declared, setting.uSTariffDuty);
  // the customs bond costs 2 % of the duty, but at least `uSTariffDB`
  const bondFee = Math.max(shareOf(duty, 2), Number(setting.uSTariffDB) || 0);
  const basicCosts = duty + bondFee + clearanceFee(setting, method.deliveryId);
  const isBasicProcedure = condition === BASIC_BELOW_LIMIT ? declared < limit : declared > limit;
  return round(
    isBasicProcedure
      ? basicCosts
      : basicCosts + processingFee(setting, declared) + (Number(setting.uSTariffOthers) || 0),
    2,
  );
}

/** Returns the merchandise processing fee. */
function processingFee(setting: UsaTariffSetting, declared: UsdAmount): UsdAmount {
  const { uSTariffMPF, uSTariffMPFMin = 0, uSTariffMPFMax = Infinity } = setting;
  return Math.max(uSTariffMPFMin, Math.min(shareOf(declared, uSTariffMPF), uSTariffMPFMax));
}

/** Returns the carrier's fee for customs clearance, for each kind of goods in the parcel above a free number of kinds. */
function clearanceFee(setting: UsaTariffSetting, deliveryId: number): UsdAmount {
  const carrierTerms = [
    [setting.uSTariffAndFedEx, setting.uSTariffAndFedExQuantity, setting.uSTariffAndFedExMoney],
    [setting.uSTariffAndUPS, setting.uSTariffAndUPSQuantity, setting.uSTariffAndUPSMoney],
    [setting.uSTariffAndDHL, setting.uSTariffAndDHLQuantity, setting.uSTariffAndDHLMoney],
  ] as const;
  const kinds = setting.uSTariffHsItems ?? 0;
  const [, freeKinds = 0, feePerKind = 0] =
    carrierTerms.find(([ids, freeKinds = 0]) => includesId(ids, deliveryId) && kinds > freeKinds) ?? [];
  return round(Math.max(0, kinds - freeKinds) * feePerKind, 2);
}
