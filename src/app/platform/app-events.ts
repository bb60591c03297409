import { App } from '@capacitor/app';
import { inCurrentZone } from './in-current-zone';

/** Begins the link by which Twitter's page leads back. Only a sign-in that waits for it may follow it. */
export const TWITTER_CALLBACK_URL = 'apptwitter://twitter/callback';

/** Whether a sign-in comes back by this link. On an iPhone those of Facebook and Google do as well, and hear of it by themselves. */
export const isSignInCallbackUrl = (link: string): boolean =>
  link.startsWith(TWITTER_CALLBACK_URL) || /^(fb\d|com\.googleusercontent\.)/.test(link);

/** Calls back with the address of each link that the system opens in the app. The answer ends it. */
export async function onAppLink(opened: (address: string) => void): Promise<() => void> {
  const listener = await App.addListener(
    'appUrlOpen',
    inCurrentZone(({ url }) => opened(url)),
  );
  return () => void listener.remove();
}

/** Calls back whenever the app goes to the background or is in front again. */
export async function onAppState(changed: (isActive: boolean) => void): Promise<void> {
  await App.addListener(
    'appStateChange',
    inCurrentZone(({ isActive }) => changed(isActive)),
  );
}

/** Sends the app to the background. Only a phone can do that. */
export async function minimizeApp(): Promise<void> {
  await App.minimizeApp().catch(() => undefined);
}
