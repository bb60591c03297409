import { CanceledProductEntry } from '../../../core/records/account-lists';
import { OrderItem } from '../../../core/records/order';
import { availabilityOf } from '../cancel-item/availability';
import { readyRate } from '../order-list/ready-rate';
import { monthsBefore } from '../purchase-history/purchase-filter';
import { itemKinds } from './item-kinds';
import { isLate, preOrderNotice } from './pre-order-notice';

it.each([
  [{ NORMAL: 3 }, ['All Items']],
  [{ NORMAL: 3, PROMOTION: 1 }, ['All Items', 'Regular items', 'Promotion Items']],
  [{ PREORDER: 1, canceled: 2 }, ['All Items', 'Pre-Order Items', 'Cancelled']],
])('offers the filters for items with the counts %o: %o', (counts, kinds) => expect(itemKinds(counts)).toEqual(kinds));

it.each([
  [2, 0, '$3 per item'],
  [6, 2, 'will automatically compensate'],
  [6, 0, 'within 15 days'],
  [8, 2, 'has been issued'],
  [8, 0, undefined],
])('an order with status %i and %i late items shows the notice "%s"', (status, late, text) => {
  const notice = preOrderNotice(status, late);
  if (text) expect(notice).toMatchObject({ text: expect.stringContaining(text), compensationUsd: 3 * late });
  else expect(notice).toBeUndefined();
});

it('counts a pre-order item as late after more than 15 working days', () => {
  const isLateAfter = (readyDays: number) => isLate({ presellTimeoutCompensateIsShow: true, readyDays } as OrderItem);
  expect([isLateAfter(15), isLateAfter(16)]).toEqual([false, true]);
});

it.each([
  ['Pending', 0.4, '0'],
  ['Preparing', 0, '0'],
  ['Preparing', 0.455, '45.50'],
  ['Sent', 0.4, '100'],
])('an order with status %s and preparing rate %d has the ready rate %s', (orderStatus, preparingRate, rate) => {
  expect(readyRate({ orderStatus, preparingRate })).toBe(rate);
});

it.each([
  ['gone', { display: false }, 9, false],
  ['inStock', { display: true, readyTime: 3, minBatchQty: 5 }, 5, false],
  ['preOrder', { display: true, readyTime: 3, minBatchQty: 5 }, 4, false],
  ['notifiable', { display: true, readyTime: 1 }, 9, false],
  ['awaited', { display: true, readyTime: 1 }, 9, true],
])('returns the availability "%s" of a cancelled product', (availability, base, stockQty, isRegisterRemind) => {
  const entry = { appProduct: { base, stockQty }, canceledProduct: { isRegisterRemind } };
  expect(availabilityOf(entry as unknown as CanceledProductEntry)).toBe(availability);
});

it.each([
  [1, new Date(2024, 4, 31), '2024-05-01'],
  [1, new Date(2024, 2, 15), '2024-02-15'],
  [36, new Date(2026, 0, 5), '2023-01-05'],
])('%i months before %s is %s', (months, day, date) => expect(monthsBefore(months, day)).toBe(date));
