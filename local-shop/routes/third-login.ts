import type { LoginResult } from '../../src/app/core/records/sign-in';
import type { Call, Routes } from '../call';
import { completeSignIn } from '../sign-in';

/** Numbers of the networks, which the app names again when it binds an account. */
const NETWORKS = { google: 1, facebook: 2, twitter: 4 };

/** The profile names its owner differently for each network and phone. */
function socialIdOf(profile: string): string | undefined {
  try {
    const { userID, userId, email, id } = JSON.parse(profile);
    return userID ?? userId ?? email ?? id;
  } catch {
    return undefined;
  }
}

const signInWith =
  (network: number) =>
  (call: Call): LoginResult => {
    const id = socialIdOf(call.body);
    if (!id) return { responseInfo: { state: -1 } };
    const socialId = `${network}:${id}`;
    const customer = call.state.accounts.find(({ socialIds }) => socialIds.has(socialId));
    if (customer) return customer.locked ? { responseInfo: { state: -1 } } : completeSignIn(call, customer);
    call.session.socialId = socialId;
    return { thirdEmail: id, responseInfo: { state: 1000 } };
  };

export const thirdLoginRoutes: Routes = {
  'POST thirdLogin/googleCallback': signInWith(NETWORKS.google),
  'POST thirdLogin/facebookCallback': signInWith(NETWORKS.facebook),
  'POST thirdLogin/twitterCallback': signInWith(NETWORKS.twitter),
  'GET thirdLogin/bindToCustomer': ({ session, customer, query }) => {
    // anybody can name a social account: only the one that signed in here is bound
    const socialId = `${query['type']}:${query['onlyId']}`;
    if (customer && session.socialId === socialId) customer.socialIds.add(socialId);
  },
  // there the network asks for a password, and then leads back to the app by a link with the account
  'POST thirdLogin/doTwitterSignin': () => ({ message: 'https://twitter.example/authorize?app=zorvani' }),
};
