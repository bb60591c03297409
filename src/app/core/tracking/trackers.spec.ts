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
])(
  'sends an action of customer %s at position %j %i times',
  (customerId, position, expectedCalls, expectedPosition) => {
    const info = { customerId, position: position as TrackPosition, type: TrackType.Click };
    AppTracker.uploadTrackInfo(info);
    expect(appTrackRest.uploadAppTrackInfo).toHaveBeenCalledTimes(expectedCalls);
    expect(info.position).toBe(expectedPosition);
  },
);

it('ignores undefined records', () => {
  AppTracker.uploadTrackInfo(undefined);
  PageLoadTracker.pageLoadTracking(undefined);
  expect(appTrackRest.pageLoadTracking).not.toHaveBeenCalled();
});

describe('PurchaseEventSender', () => {
  const paid = { transactionId: 'T1', value: 20, shipping: 3, currency: 'USD', affiliation: 'Zorvani' };
  const event = { transaction_id: 'T1', value: 20, shipping: 3, currency: 'USD', affiliation: 'Zorvani' };

  it.each<[string, Purchase | null, object | undefined, string]>([
    ['without extras', { ...paid, tax: 0, coupon: '' }, event, '09:05:30,T1'],
    [
      'with all fields',
      { ...paid, tax: 2, coupon: 'C', fbItems: [1] },
      { ...event, tax: 2, coupon: 'C', items: [1] },
      '09:05:30,T1',
    ],
    ['that the server does not know', null, undefined, '09:05:30:no data'],
  ])('reports a purchase %s', (_, purchase, expectedEvent, productCode) => {
    vi.useFakeTimers({ now: new Date(2026, 0, 2, 9, 5, 30) });
    PurchaseEventSender.orderRest = { getFbPurchase: () => of(purchase) } as unknown as OrderRest;
    const logEvent = vi.fn();
    PurchaseEventSender.sendAnalyticsPurchase(4, 7, '3.2.1', 'pacy', { logEvent } as unknown as AnalyticsAdapter);
    expect(logEvent.mock.calls).toEqual(expectedEvent ? [['purchase', expectedEvent]] : []);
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
