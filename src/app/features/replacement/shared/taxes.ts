import Big from 'big.js';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { UsdAmount } from '../../../core/money/amount-types';
import { SettlementData } from '../../../core/records/replacement';
import { taxText } from '../../../shared/money-lines/money-line';

/** Each summary writes the longer labels in its own way. */
type SummaryKind = 'cart' | 'parts' | 'refusal';

const DUTY_LABELS: Record<SummaryKind, () => string> = {
  cart: () => `(+)${translateLabel('Duty')}`,
  parts: () => translateLabel('Duty'),
  refusal: () => `(+)${'Duty'.zvtranslate()}`,
};

/**
 * What the taxes of a parcel are called.
 * @param otherTaxes the part of them that is neither value-added tax nor duty
 */
export function taxLabel(
  taxes: UsdAmount,
  otherTaxes: UsdAmount,
  data: Partial<SettlementData>,
  kind: SummaryKind,
): string {
  const { country, countryId, ukVatFeePercent = 0 } = data;
  const percent = new Big(ukVatFeePercent).times(100).toString();
  if (otherTaxes <= 0) return country?.id === UNITED_STATES ? `(+)${'Duty'.zvtranslate()}` : `(+)${taxText(percent)}`;
  if ((kind === 'refusal' ? country?.id : countryId) === UNITED_STATES) return DUTY_LABELS[kind]();
  return (kind === 'parts' ? '' : '(+)') + translateLabel(taxText(percent, otherTaxes === taxes ? 'all' : 'some'));
}
