import { of, throwError } from 'rxjs';
import { Purchase } from '../records/reports';
import { AppTrackRest } from '../rest/app-track-rest';
import { OrderRest } from '../rest/order-rest';
import { AnalyticsAdapter } from './analytics-adapter';
import { AppTracker } from './app-tracker';
import { TrackPosition, TrackType } from './codes';
import { PageLoadTracker } from './page-load-tracker';
import { PurchaseEventSender } from './purchase-event-sender';

const failed = () => throwError(() => 'offline');
const appTrackRest = { uploadAppTrackInfo: vi.fn(failed), pageLoadTracking: vi.fn(failed) };

beforeEach(() => {
  appTrackRest.uploadAppTrackInfo.mockClear();
  appTrackRest.pageLoadTracking.mockClear();
  AppTracker.appTrackRest = PageLoadTracker.appTrackRest = appTrackRest as unknown as AppTrackRest;
});

it.each([
  [7, TrackPosition.AppSingIn, 1, -124],
  [7, TrackPosition.HOMENABA1, 0, -1],
  [7, '-124', 0, 0],
  [undefined, TrackPosition.AppSingIn, 0, -124],
])('an action of customer %s at %j is posted %i times', (customerId, position, times, corrected) => {
  const info = { customerId, position: position as TrackPosition, type: TrackType.Click };
  AppTracker.uploadTrackInfo(info);
  expect(appTrackRest.uploadAppTrackInfo).toHaveBeenCalledTimes(times);
  expect(info.position).toBe(corrected);
});

it('drops records that are absent', () => {
  AppTracker.uploadTrackInfo(undefined);
  PageLoadTracker.pageLoadTracking(undefined);
  expect(appTrackRest.pageLoadTracking).not.toHaveBeenCalled();
});

describe('a purchase', () => {
  const paid = { transactionId: 'T1', value: 20, shipping: 3, currency: 'USD', affiliation: 'Zorvani' };
  const event = { transaction_id: 'T1', value: 20, shipping: 3, currency: 'USD', affiliation: 'Zorvani' };

  it.each<[string, Purchase | null, object | undefined, string]>([
    ['without extras', { ...paid, tax: 0, coupon: '' }, event, '09:05:30,T1'],
    [
      'with all',
      { ...paid, tax: 2, coupon: 'C', fbItems: [1] },
      { ...event, tax: 2, coupon: 'C', items: [1] },
      '09:05:30,T1',
    ],
    ['that the shop does not know', null, undefined, '09:05:30:no data'],
  ])('%s', (_, purchase, logged, productCode) => {
    vi.useFakeTimers({ now: new Date(2026, 0, 2, 9, 5, 30) });
    PurchaseEventSender.orderRest = { getFbPurchase: () => of(purchase) } as unknown as OrderRest;
    const logEvent = vi.fn();
    PurchaseEventSender.sendAnalyticsPurchase(4, 7, '3.2.1', 'pacy', { logEvent } as unknown as AnalyticsAdapter);
    expect(logEvent.mock.calls).toEqual(logged ? [['purchase', logged]] : []);
    expect(appTrackRest.pageLoadTracking.mock.calls).toEqual([
      [
        {
          customerId: 7,
          loadTime: 1,
          pageType: 7,
          currencyId: 1,
          searchKey: 'pacy:4,09:05:30',
          productCode,
          version: '3.2.1',
          model: 'xmsu7',
        },
      ],
    ]);
  });
});
