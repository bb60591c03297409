import Big from 'big.js';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { UsdAmount } from '../../../core/money/amount-types';
import { SettlementData } from '../../../core/records/replacement';
import { taxText } from '../../../shared/money-lines/money-line';

type SummaryKind = 'cart' | 'parts' | 'refusal';

const DUTY_LABELS: Record<SummaryKind, () => string> = {
  cart: () => `(+)${translateLabel('Duty')}`,
  parts: () => translateLabel('Duty'),
  refusal: () => `(+)${'Duty'.zvtranslate()}`,
};

/**
 * Returns the label for the taxes of a parcel, such as "Duty" or "VAT" with its percentage.
 * @param otherTaxes the part of `taxes` that is neither VAT nor duty
 * @param summary decides about the punctuation and, with other taxes, which field of `data` contains the country
 */
export function taxLabel(
  taxes: UsdAmount,
  otherTaxes: UsdAmount,
  data: Partial<SettlementData>,
  summary: SummaryKind,
): string {
  const { country, countryId, ukVatFeePercent: vatRate = 0 } = data;
  const percent = new Big(vatRate).times(100).toString();
  if (otherTaxes <= 0) return country?.id === UNITED_STATES ? `(+)${'Duty'.zvtranslate()}` : `(+)${taxText(percent)}`;
  if ((summary === 'refusal' ? country?.id : countryId) === UNITED_STATES) return DUTY_LABELS[summary]();
  return (summary === 'parts' ? '' : '(+)') + translateLabel(taxText(percent, otherTaxes === taxes ? 'all' : 'some'));
}
