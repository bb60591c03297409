import { PushNotifications } from '@capacitor/push-notifications';
import { heard } from './heard';

export interface PushListener {
  onToken(token: string): void;
  onFailure(error: unknown): void;
  /** What came with a message that the customer tapped. */
  onTap(data: unknown): void;
}

export const push = {
  /** Asks the customer, unless the answer is known. */
  async isAllowed(): Promise<boolean> {
    return (await PushNotifications.requestPermissions()).receive === 'granted';
  },

  /** The phone keeps a tap that started the app until somebody listens. */
  async listen({ onToken, onFailure, onTap }: PushListener): Promise<void> {
    await PushNotifications.addListener(
      'registration',
      heard(({ value }) => onToken(value)),
    );
    await PushNotifications.addListener(
      'registrationError',
      heard(({ error }) => onFailure(error)),
    );
    await PushNotifications.addListener(
      'pushNotificationActionPerformed',
      heard(({ notification }) => onTap(notification.data)),
    );
  },

  /** The token comes to the listener. */
  async register(): Promise<void> {
    await PushNotifications.register();
  },
};
