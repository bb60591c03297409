import type { ConsentStatus, ConsentType, FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import { analyticsPlugin } from '../../platform/analytics';
import { isNative } from '../../platform/device';
import { localStore } from '../../platform/local-store';

export type AnalyticsConsent = Record<
  'ANALYTICS_STORAGE' | 'AD_STORAGE' | 'AD_PERSONALIZATION' | 'AD_USER_DATA',
  'GRANTED' | 'DENIED'
>;

type ConversionIdentifier = 'emailAddress' | 'phoneNumber' | 'hashedEmailAddress' | 'hashedPhoneNumber';
type StartMeasurement = (plugin: FirebaseAnalyticsPlugin, identifier: string) => Promise<void>;

/** Ways to start conversion measurement, the preferred one first. */
const MEASUREMENTS: [ConversionIdentifier, StartMeasurement][] = [
  ['emailAddress', (p, emailAddress) => p.initiateOnDeviceConversionMeasurementWithEmailAddress({ emailAddress })],
  ['phoneNumber', (p, phoneNumber) => p.initiateOnDeviceConversionMeasurementWithPhoneNumber({ phoneNumber })],
  [
    'hashedEmailAddress',
    (p, emailAddressToHash) => p.initiateOnDeviceConversionMeasurementWithHashedEmailAddress({ emailAddressToHash }),
  ],
  [
    'hashedPhoneNumber',
    (p, phoneNumberToHash) => p.initiateOnDeviceConversionMeasurementWithHashedPhoneNumber({ phoneNumberToHash }),
  ],
];

/** Key in `localStore`, which keeps the customer's decision after a sign-out. */
const REJECTED_KEY = 'analyticsRejected';

/** Sends data to the analytics service, except in a browser or after the customer has rejected analytics. Ignores errors. */
export class AnalyticsAdapter {
  constructor(private readonly plugin: FirebaseAnalyticsPlugin = analyticsPlugin) {}

  logEvent(name: string, params: Record<string, unknown>): void {
    this.send(() => this.plugin.logEvent({ name, params }));
  }

  setScreenName(screenName: string): void {
    this.send(() => this.plugin.setCurrentScreen({ screenName }));
  }

  setUserId(userId: string): void {
    this.send(() => this.plugin.setUserId({ userId }));
  }

  setUserProperty(key: string, value: string): void {
    this.send(() => this.plugin.setUserProperty({ key, value }));
  }

  /**
   * Starts to measure conversions on the phone, with the first of the `MEASUREMENTS` for which there is an identifier. Calls
   * `failure` after an error, otherwise `success`, even if there is no identifier. Does nothing in a browser or after
   * the customer has rejected analytics.
   */
  initiateOnDeviceConversionMeasurement(
    identifiers: Partial<Record<ConversionIdentifier, string>>,
    success?: () => void,
    failure?: (error: unknown) => void,
  ): void {
    this.send(async () => {
      const [kind, start] = MEASUREMENTS.find(([kind]) => identifiers[kind]) ?? [];
      try {
        if (kind && start) await start(this.plugin, identifiers[kind]!);
        else console.warn('Conversion measurement needs an e-mail address or a phone number.');
      } catch (error) {
        console.warn('Conversion measurement failed:', error);
        return failure?.(error);
      }
      success?.();
    });
  }

  /** Applies and stores `consent` if its `ANALYTICS_STORAGE` has changed. */
  setAnalyticsConsentMode(consent: AnalyticsConsent): void {
    const isDenied = consent.ANALYTICS_STORAGE === 'DENIED';
    if (isDenied === isRejected()) return;
    if (isDenied) localStore.set(REJECTED_KEY, '1');
    else localStore.remove(REJECTED_KEY);
    // also applies to data that the service collects by itself
    void this.run(async () => {
      for (const [type, status] of Object.entries(consent)) {
        await this.plugin.setConsent({ type: type as ConsentType, status: status as ConsentStatus });
      }
      await this.plugin.setEnabled({ enabled: !isDenied });
    });
  }

  /** Runs the operation, unless the customer has rejected analytics. */
  private send(operation: () => Promise<void>): void {
    if (!isRejected()) void this.run(operation);
  }

  /** Runs the operation and ignores its errors. Does nothing in a browser. */
  private async run(operation: () => Promise<void>): Promise<void> {
    if (!isNative()) return;
    try {
      await operation();
    } catch {
      // errors of analytics must not affect the customer
    }
  }
}

function isRejected(): boolean {
  return localStore.get(REJECTED_KEY) !== null;
}
