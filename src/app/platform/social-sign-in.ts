import { registerPlugin } from '@capacitor/core';
import type { SocialLoginPlugin } from '@capgo/capacitor-social-login';
import { Observable } from 'rxjs';
import { onAppLink, TWITTER_CALLBACK_URL } from './app-events';
import { openInSystemApp } from './browser';

/** Registered here, because the package's own entry would bring a browser version that nobody uses. */
const plugin = registerPlugin<SocialLoginPlugin>('SocialLogin');

/** What the networks know the app by. */
export interface SocialSignInIds {
  googleWebClientId: string;
  googleIosClientId: string;
  facebookAppId: string;
  facebookClientToken: string;
}

/** The phone's own ways to sign in at Google and Facebook. Each fails when the customer turns back. */
export const nativeSignIn = {
  async setUp(ids: SocialSignInIds): Promise<void> {
    const { googleWebClientId: webClientId, googleIosClientId: iOSClientId } = ids;
    await plugin.initialize({
      google: { mode: 'online', webClientId, iOSClientId, iOSServerClientId: webClientId },
      facebook: { appId: ids.facebookAppId, clientToken: ids.facebookClientToken },
    });
  },

  async google() {
    // an iPhone would sign in whoever did so last, without a word
    const { result } = await plugin.login({ provider: 'google', options: { forcePrompt: true } });
    return 'profile' in result ? result.profile : undefined;
  },

  async facebook() {
    const options = { permissions: ['public_profile', 'email'] };
    return (await plugin.login({ provider: 'facebook', options })).result.profile;
  },
};

export type TwitterAccount = {
  userId: string | null;
  userName: string | null;
};

/**
 * Opens Twitter's page in the phone's browser and emits the account that comes back from there, once. Any app can open
 * the link that brings it, so nobody listens longer than needed.
 */
export function signInWithTwitter(address: string | undefined): Observable<TwitterAccount> {
  return new Observable((waiting) => {
    if (!address?.startsWith('https://')) return waiting.error(new Error('login fail!'));
    const listening = onAppLink((link) => {
      if (!link.startsWith(TWITTER_CALLBACK_URL)) return;
      const { searchParams } = new URL(link);
      waiting.next({ userId: searchParams.get('twitterId'), userName: searchParams.get('twitterName') });
      waiting.complete();
    });
    listening.then(() => openInSystemApp(address)).catch((error) => waiting.error(error));
    return () => void listening.then((stop) => stop());
  });
}
