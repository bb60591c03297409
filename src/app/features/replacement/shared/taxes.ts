import Big from 'big.js';
import { UNITED_STATES } from '../../../core/country-and-shipping-ids';
import { translateLabel } from '../../../core/i18n/translate';
import { UsdAmount } from '../../../core/money/amount-types';
import { SettlementData } from '../../../core/records/replacement';
import { taxText } from '../../../shared/money-lines/money-line';

/** Each summary writes the longer labels in its own way. */
type Form = 'cart' | 'parts' | 'refusal';

const DUTY: Record<Form, () => string> = {
  cart: () => `(+)${translateLabel('Duty')}`,
  parts: () => translateLabel('Duty'),
  refusal: () => `(+)${'Duty'.zvtranslate()}`,
};

/**
 * What the taxes of a parcel are called.
 * @param other the part of them that is neither value-added tax nor duty
 */
export function taxLabel(sum: UsdAmount, other: UsdAmount, data: Partial<SettlementData>, form: Form): string {
  const { country, countryId, ukVatFeePercent = 0 } = data;
  const percent = new Big(ukVatFeePercent).times(100).toString();
  if (other <= 0) return country?.id === UNITED_STATES ? `(+)${'Duty'.zvtranslate()}` : `(+)${taxText(percent)}`;
  if ((form === 'refusal' ? country?.id : countryId) === UNITED_STATES) return DUTY[form]();
  return (form === 'parts' ? '' : '(+)') + translateLabel(taxText(percent, other === sum ? 'all' : 'some'));
}
