import { registerPlugin } from '@capacitor/core';
import type { SocialLoginPlugin } from '@capgo/capacitor-social-login';
import { Observable } from 'rxjs';
import { onAppLink, TWITTER_CALLBACK_URL } from './app-events';
import { openInSystemApp } from './browser';

/** Registered here, since importing the package would also load its browser version. */
const plugin = registerPlugin<SocialLoginPlugin>('SocialLogin');

export interface SocialSignInIds {
  googleWebClientId: string;
  googleIosClientId: string;
  facebookAppId: string;
  facebookClientToken: string;
}

/** Signs in with the phone's own dialogs of Google and Facebook. Fails if the customer cancels. */
export const nativeSignIn = {
  /** Initializes the sign-in with Google and Facebook. Must be called first. */
  async setUp(ids: SocialSignInIds): Promise<void> {
    const { googleWebClientId: webClientId, googleIosClientId: iOSClientId } = ids;
    await plugin.initialize({
      google: { mode: 'online', webClientId, iOSClientId, iOSServerClientId: webClientId },
      facebook: { appId: ids.facebookAppId, clientToken: ids.facebookClientToken },
    });
  },

  /** Lets the customer select a Google account, and returns its profile. Fails if they cancel. */
  async google() {
    // otherwise iOS signs in the last account without asking
    const { result } = await plugin.login({ provider: 'google', options: { forcePrompt: true } });
    return 'profile' in result ? result.profile : undefined;
  },

  async facebook() {
    const options = { permissions: ['public_profile', 'email'] };
    return (await plugin.login({ provider: 'facebook', options })).result.profile;
  },
};

export type TwitterAccount = {
  userId: string;
  userName: string | null;
};

/**
 * Opens Twitter's page in the phone's browser, and emits the account that it returns. Fails without an `https:` URL.
 * Unsubscribe if the customer gives up, since any app can open the callback URL.
 */
export function signInWithTwitter(url: string | undefined): Observable<TwitterAccount> {
  return new Observable((observer) => {
    if (!url?.startsWith('https://')) return observer.error(new Error('login fail!'));
    const listener = onAppLink((link) => {
      if (!link.startsWith(TWITTER_CALLBACK_URL)) return;
      const { searchParams } = new URL(link);
      const userId = searchParams.get('twitterId');
      // the customer has cancelled
      if (!userId) return observer.error(new Error('login fail!'));
      observer.next({ userId, userName: searchParams.get('twitterName') });
      observer.complete();
    });
    listener.then(() => openInSystemApp(url)).catch((error) => observer.error(error));
    return () => void listener.then((remove) => remove());
  });
}
