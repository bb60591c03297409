import type { LoginResult } from '../../src/app/core/records/sign-in';
import type { Call, Routes } from '../call';
import { completeSignIn } from '../sign-in';

/** Numbers of the social networks. The app also sends them to link an account. */
const NETWORKS = { google: 1, facebook: 2, twitter: 4 };

/** Returns the user's id. Its field depends on the network and the phone. */
function socialIdOf(profile: string): string | undefined {
  try {
    const { userID, userId, email, id } = JSON.parse(profile);
    return userID ?? userId ?? email ?? id;
  } catch {
    return undefined;
  }
}

/** Signs in with a social account. Remembers it in the session if it is not linked to a customer yet. */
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
    // only link the social account that has signed in in this session, because the request can name any account
    const socialId = `${query['type']}:${query['onlyId']}`;
    if (customer && session.socialId === socialId) customer.socialIds.add(socialId);
  },
  // The network's page asks for the password and returns to the app by a link with the account.
  'POST thirdLogin/doTwitterSignin': () => ({ message: 'https://twitter.example/authorize?app=zorvani' }),
};
