import { Capacitor } from '@capacitor/core';
import { PushNotifications } from '@capacitor/push-notifications';
import { platformName } from './device';
import { inCurrentZone } from './in-current-zone';
import { localStore } from './local-store';

export interface PushListener {
  onToken(token: string): void;
  onError(error: unknown): void;
  /** What came with a message that the customer tapped. */
  onTap(data: unknown): void;
}

const TAPPED = 'tappedMessages';
/** As many taps are remembered. */
const MAX_REMEMBERED_TAPS = 20;

/** Android tells of the tap that started the app again each time that it has ended the app in the background. */
function isNew(id: string | undefined): boolean {
  // an iPhone's id may stand for several messages
  if (!id || platformName() !== 'android') return true;
  const known = localStore.get(TAPPED)?.split(' ') ?? [];
  localStore.set(TAPPED, [id, ...known.filter((other) => other !== id)].slice(0, MAX_REMEMBERED_TAPS).join(' '));
  return !known.includes(id);
}

/** An app that is only tried out may come without. */
const isThere = () => Capacitor.isPluginAvailable('PushNotifications');

export const push = {
  /** Asks the customer, unless the answer is known. */
  async requestPermission(): Promise<boolean> {
    return isThere() && (await PushNotifications.requestPermissions()).receive === 'granted';
  },

  /** The phone keeps a tap that started the app until somebody listens. */
  async listen({ onToken, onError: onFailure, onTap }: PushListener): Promise<void> {
    if (!isThere()) return;
    await PushNotifications.addListener(
      'registration',
      inCurrentZone(({ value }) => onToken(value)),
    );
    await PushNotifications.addListener(
      'registrationError',
      inCurrentZone(({ error }) => onFailure(error)),
    );
    await PushNotifications.addListener(
      'pushNotificationActionPerformed',
      inCurrentZone(({ notification }) => isNew(notification.id) && onTap(notification.data)),
    );
  },

  /** The token comes to the listener. */
  async register(): Promise<void> {
    await PushNotifications.register();
  },
};
