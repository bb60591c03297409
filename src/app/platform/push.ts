import { Capacitor } from '@capacitor/core';
import { PushNotifications } from '@capacitor/push-notifications';
import { platformName } from './device';
import { inCurrentZone } from './in-current-zone';
import { localStore } from './local-store';

export interface PushListener {
  onToken(token: string): void;
  onError(error: unknown): void;
  onTap(data: unknown): void;
}

const TAPPED_KEY = 'tappedMessages';
const MAX_REMEMBERED_TAPS = 20;

/**
 * Remembers the last taps on messages, and returns whether this tap is new. Android reports a tap again when it restarts the
 * app.
 */
function rememberTap(id: string | undefined): boolean {
  // on iOS, several messages may have the same id
  if (!id || platformName() !== 'android') return true;
  const knownIds = localStore.get(TAPPED_KEY)?.split(' ') ?? [];
  localStore.set(TAPPED_KEY, [id, ...knownIds.filter((other) => other !== id)].slice(0, MAX_REMEMBERED_TAPS).join(' '));
  return !knownIds.includes(id);
}

/** Test builds of the app may lack the plugin. */
const isAvailable = () => Capacitor.isPluginAvailable('PushNotifications');

export const push = {
  /** Returns whether the app may show messages. Asks for permission if necessary. */
  async requestPermission(): Promise<boolean> {
    return isAvailable() && (await PushNotifications.requestPermissions()).receive === 'granted';
  },

  /** Reports push tokens and taps on messages from now on. Until then, the phone keeps a tap that has started the app. */
  async listen({ onToken, onError, onTap }: PushListener): Promise<void> {
    if (!isAvailable()) return;
    await PushNotifications.addListener(
      'registration',
      inCurrentZone(({ value }) => onToken(value)),
    );
    await PushNotifications.addListener(
      'registrationError',
      inCurrentZone(({ error }) => onError(error)),
    );
    await PushNotifications.addListener(
      'pushNotificationActionPerformed',
      inCurrentZone(({ notification }) => rememberTap(notification.id) && onTap(notification.data)),
    );
  },

  /** Requests a token for `onToken()`. */
  async register(): Promise<void> {
    await PushNotifications.register();
  },
};
