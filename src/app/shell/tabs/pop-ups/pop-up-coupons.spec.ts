import { TestBed } from '@angular/core/testing';
import { DailyCoupon } from '../../../core/records/offers';
import { ClientInfo } from '../../../core/session/client-info';
import { DailyCouponsComponent } from './daily-coupons.component';
import { WelcomeCouponsComponent } from './welcome-coupons.component';

test.each([
  ['jp', 'US $5.00', 'US $159.00 or more'],
  ['de', 'US $6.00', 'US $255.00 or more'],
])('shows the welcome coupons of the language %s in US dollars', (lang, first, last) => {
  const info = ClientInfo.instance;
  Object.assign(info, { lang, langMap: {}, currency: { ...info.currency, sign: '€', rate: 0.9 } });
  const fixture = TestBed.createComponent(WelcomeCouponsComponent);
  fixture.componentInstance.until = '2026-04-01';
  fixture.detectChanges();
  const text = fixture.nativeElement.textContent as string;
  expect(text).toContain(first);
  expect(text).toContain(last);
  expect(text).toContain('Valid Until:2026-04-01,PT');
});

test.each([
  ['de', { couponType: 6, payVar: 10 }, '10% Rabatt'],
  ['es', { couponType: 7, payVar: 10 }, '10% OFF'],
  ['de', { couponType: 1, couponValue: '5,00 €' }, '5,00 €'],
])('formats the value of a daily coupon in the language %s', (lang, coupon, value) => {
  Object.assign(ClientInfo.instance, { lang, langMap: { de: { OFF: 'Rabatt' }, es: { OFF: 'DESCUENTO' } } });
  expect(new DailyCouponsComponent().amountOf(coupon as DailyCoupon)).toBe(value);
});
