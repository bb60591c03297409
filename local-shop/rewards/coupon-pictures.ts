import { escapeHtml } from '../../src/app/core/html';
import type { Currency } from '../../src/app/core/records/session';
import { couponRecord } from '../coupons';
import { translate } from '../translations';

/** Draws a coupon for an advertisement. Returns a data URL. */
export function couponPicture(code: string, isClaimed: boolean, lang: string, currency: Currency): string {
  const { payVar, couponValue, minUseAmount } = couponRecord(code, currency);
  const [ground, ink, call] = isClaimed ? ['#e4e6eb', '#50545d', 'In your wallet'] : ['#c54800', '#fff', 'Get'];
  const [worth, terms, button] = [
    translate('{0} OFF', lang, payVar ? `${payVar}%` : couponValue!),
    translate('on {0} or more', lang, minUseAmount),
    translate(call, lang),
  ].map(escapeHtml);
  return `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 636 180" width="636" height="180">
    <path fill="${ground}" d="M0 0h636v72a18 18 0 0 0 0 36v72H0v-72a18 18 0 0 0 0-36z"/>
    <g font-family="system-ui, sans-serif" fill="${ink}">
      <text x="56" y="86" font-weight="700" font-size="54">${worth}</text>
      <text x="56" y="134" font-size="27">${terms}</text>
      <text x="586" y="136" text-anchor="end" font-weight="700" font-size="30">${button}</text>
    </g>
  </svg>`)}`;
}
