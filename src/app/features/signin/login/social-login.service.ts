import { Injectable } from '@angular/core';
import { settings } from '../../../core/settings';
import { isNative, platformName } from '../../../platform/device';
import { nativeSignIn } from '../../../platform/social-sign-in';

/** Profile from a social network, in the format that the server expects from this platform. */
export type SocialLoginProfile = Record<string, unknown>;

type Network = 'Google' | 'Facebook';

/** Signs in with Google or Facebook. The messages of its errors are shown to the customer. */
@Injectable({ providedIn: 'root' })
export class SocialLoginService {
  initialized = false;
  /** Message of a failed initialization, which is not repeated until the app restarts. */
  initializationError: string | null = null;

  /** Prepares the native sign-in, only once. Returns whether it can be used: never in a browser. */
  async initialize(): Promise<boolean> {
    if (this.initialized || this.initializationError) return this.initialized;
    if (!isNative()) {
      console.log('[SocialLogin] Skipping initialization on web environment');
      return false;
    }
    try {
      if (!settings.socialSignIn) throw new Error('Initialization failed');
      await nativeSignIn.setUp(settings.socialSignIn);
      this.initialized = true;
    } catch (error) {
      this.initializationError = (error as Error).message || 'Initialization failed';
    }
    return this.initialized;
  }

  /** Lets the customer sign in to Google. Returns the profile, or rejects without one. */
  loginWithGoogle(): Promise<SocialLoginProfile> {
    return this.login('Google', async () => {
      const profile = await nativeSignIn.google();
      if (!profile?.id) return undefined;
      const { id, email, name } = profile;
      return platformName() === 'ios' ? { displayName: name, email, id } : { displayName: name, email, userName: name };
    });
  }

  /** Lets the customer sign in to Facebook. Returns the profile, or rejects without one. */
  loginWithFacebook(): Promise<SocialLoginProfile> {
    return this.login('Facebook', async () => {
      const profile = await nativeSignIn.facebook();
      // if the profile can't be loaded, phones return an empty one, and the server could take it for another customer's
      if (!profile?.userID) return undefined;
      const { userID, name, email } = profile;
      return platformName() === 'ios' ? { userID, name, email } : { userID, authResponse: { userID } };
    });
  }

  /** Requests the profile. Rejects if the sign-in is not available or returns no profile. */
  private async login(
    network: Network,
    requestProfile: () => Promise<SocialLoginProfile | undefined>,
  ): Promise<SocialLoginProfile> {
    if (!isNative()) throw new Error(`${network} login is only available in a native environment`);
    if (!(await this.initialize())) throw new Error(this.initializationError!);
    try {
      const profile = await requestProfile();
      if (!profile) throw new Error(`${network} login response is missing profile data`);
      return profile;
    } catch (error) {
      console.warn(`[SocialLogin] ${network} login failed, full error:`, error);
      throw error;
    }
  }
}
