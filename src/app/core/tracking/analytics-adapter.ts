import type { ConsentStatus, ConsentType, FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import { analyticsPlugin } from '../../platform/analytics';
import { isNative } from '../../platform/device';
import { localStore } from '../../platform/local-store';
import { ClientInfo } from '../session/client-info';

export type AnalyticsConsent = Record<
  'ANALYTICS_STORAGE' | 'AD_STORAGE' | 'AD_PERSONALIZATION' | 'AD_USER_DATA',
  'GRANTED' | 'DENIED'
>;

type ConversionIdentifier = 'emailAddress' | 'phoneNumber' | 'hashedEmailAddress' | 'hashedPhoneNumber';
type Measure = (plugin: FirebaseAnalyticsPlugin, identifier: string) => Promise<void>;

/** How conversion measurement starts, by what is known of the customer: the first that is present counts. */
const MEASURES: [ConversionIdentifier, Measure][] = [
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

/** In the small local store, so that no sign-out loses the customer's choice. */
const REJECTED = 'analyticsRejected';

/**
 * A page's way to the analytics service. It does nothing in a browser and nothing after the customer's rejection, and no
 * caller ever sees a failure.
 */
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

  initiateOnDeviceConversionMeasurement(
    identifiers: Partial<Record<ConversionIdentifier, string>>,
    success?: () => void,
    failure?: (error: unknown) => void,
  ): void {
    this.send(async () => {
      const [kind, measure] = MEASURES.find(([kind]) => identifiers[kind]) ?? [];
      try {
        if (kind && measure) await measure(this.plugin, identifiers[kind]!);
        else console.warn('Conversion measurement needs an e-mail address or a phone number.');
      } catch (error) {
        console.warn('Conversion measurement failed:', error);
        return failure?.(error);
      }
      success?.();
    });
  }

  /**
   * Keeps the customer's choice: after a rejection nothing is sent, in later runs neither, until a visitor accepts.
   * Signing in grants without asking, so a grant from somebody who is signed in lifts no rejection.
   */
  setAnalyticsConsentMode(consent: AnalyticsConsent): void {
    const rejected = consent.ANALYTICS_STORAGE === 'DENIED';
    if (rejected === isRejected() || (!rejected && ClientInfo.instance.isLogin())) return;
    if (rejected) localStore.set(REJECTED, '1');
    else localStore.remove(REJECTED);
    // what the service collects by itself follows the choice too
    void this.run(async () => {
      for (const [type, status] of Object.entries(consent)) {
        await this.plugin.setConsent({ type: type as ConsentType, status: status as ConsentStatus });
      }
      await this.plugin.setEnabled({ enabled: !rejected });
    });
  }

  private send(operation: () => Promise<void>): void {
    if (!isRejected()) void this.run(operation);
  }

  private async run(operation: () => Promise<void>): Promise<void> {
    if (!isNative()) return;
    try {
      await operation();
    } catch {
      // analytics is no reason to disturb the customer
    }
  }
}

function isRejected(): boolean {
  return localStore.get(REJECTED) !== null;
}
