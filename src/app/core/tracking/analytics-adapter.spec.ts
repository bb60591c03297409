import { Capacitor } from '@capacitor/core';
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import { AnalyticsAdapter, AnalyticsConsent } from './analytics-adapter';

const sent: [string, unknown][] = [];
/** Plugin that records all calls. Fails if the options contain "fail". */
const plugin = new Proxy({} as FirebaseAnalyticsPlugin, {
  get: (_, name: string) => async (options: unknown) => {
    sent.push([name, options]);
    if (JSON.stringify(options).includes('fail')) throw new Error('failed');
  },
});
const analytics = new AnalyticsAdapter(plugin);

const consent = (choice: 'GRANTED' | 'DENIED'): AnalyticsConsent => ({
  ANALYTICS_STORAGE: choice,
  AD_STORAGE: choice,
  AD_PERSONALIZATION: choice,
  AD_USER_DATA: choice,
});

beforeEach(() => {
  sent.length = 0;
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
});

it('ignores errors, and sends nothing from a browser', async () => {
  analytics.logEvent('fail', {});
  analytics.setUserProperty('vip', 'Gold');
  expect(sent).toEqual([
    ['logEvent', { name: 'fail', params: {} }],
    ['setUserProperty', { key: 'vip', value: 'Gold' }],
  ]);
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('web');
  analytics.setScreenName('Home');
  expect(sent).toHaveLength(2);
});

it('sends nothing after a rejection until the customer accepts', async () => {
  const sends = () => {
    sent.length = 0;
    new AnalyticsAdapter(plugin).logEvent('search', {});
    return sent.length > 0;
  };
  analytics.setAnalyticsConsentMode(consent('DENIED'));
  await vi.waitFor(() => expect(sent).toHaveLength(5));
  expect(sent[0]).toEqual(['setConsent', { type: 'ANALYTICS_STORAGE', status: 'DENIED' }]);
  expect(sent[4]).toEqual(['setEnabled', { enabled: false }]);
  expect(sends()).toBe(false);

  analytics.setAnalyticsConsentMode(consent('GRANTED'));
  expect(sends()).toBe(true);
});

it('starts conversion measurement with the first identifier', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const outcome = (identifiers: object) =>
    new Promise((resolve) =>
      analytics.initiateOnDeviceConversionMeasurement(identifiers, () => resolve('done'), resolve),
    );
  expect(await outcome({ hashedPhoneNumber: '2', phoneNumber: '1' })).toBe('done');
  expect(sent).toEqual([['initiateOnDeviceConversionMeasurementWithPhoneNumber', { phoneNumber: '1' }]]);
  expect(await outcome({})).toBe('done');
  expect(await outcome({ emailAddress: 'fail' })).toEqual(new Error('failed'));
  expect(warn).toHaveBeenCalledTimes(2);
});
