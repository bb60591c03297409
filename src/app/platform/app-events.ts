import { App } from '@capacitor/app';
import { inCurrentZone } from './in-current-zone';

/** Start of the URL by which Twitter's page returns to the app. Only a pending sign-in may handle it. */
export const TWITTER_CALLBACK_URL = 'apptwitter://twitter/callback';

/** Whether a social sign-in returns to the app by this URL. The plugin handles the URLs of Facebook and Google. */
export const isSignInCallbackUrl = (link: string): boolean =>
  link.startsWith(TWITTER_CALLBACK_URL) || /^(fb\d|com\.googleusercontent\.)/.test(link);

/** Calls back with each URL that the system opens in the app. Returns a function that removes the listener. */
export async function onAppLink(onOpen: (url: string) => void): Promise<() => void> {
  const listener = await App.addListener(
    'appUrlOpen',
    inCurrentZone(({ url }) => onOpen(url)),
  );
  return () => void listener.remove();
}

/** Calls back when the app goes to the background or returns. */
export async function onAppStateChange(onChange: (isActive: boolean) => void): Promise<void> {
  await App.addListener(
    'appStateChange',
    inCurrentZone(({ isActive }) => onChange(isActive)),
  );
}

/** Does nothing in a browser. */
export async function minimizeApp(): Promise<void> {
  await App.minimizeApp().catch(() => undefined);
}
