import type { LoginResult } from '../src/app/core/records/sign-in';
import type { Call } from './call';
import { mergeVisitorCart } from './cart/rules';
import type { Account, Session } from './state';

/** So many refused attempts in a row, and the image code is asked. */
const FAILURES_BEFORE_IMAGE_CODE = 3;

export const needsImageCode = (failed: number) => failed >= FAILURES_BEFORE_IMAGE_CODE;

/** A code stays good until it has served: the app shows the same picture after a failure. */
export function matchesImageCode(session: Session, typed: string | undefined): boolean {
  return !!session.imageCode && typed?.trim().toUpperCase() === session.imageCode;
}

/** The visitor id that this browser has, or a new one for it to keep. */
export const ensureVisitorId = ({ state, session, visitor }: Call) =>
  visitor ?? (session.visitor ??= state.newVisitor());

/** Why nobody is signed in. State -3 has the app ask for the image code from now on. */
export const loginRefusal = (message: string, failed: number): LoginResult => ({
  responseInfo: { state: needsImageCode(failed) ? -3 : -1, message },
});

/** What the app learns of a customer who has just signed in. The visitor's cart becomes the customer's. */
export function completeSignIn({ state, session, visitor, query }: Call, customer: Account): LoginResult {
  const ticked = (query['checkedCartId'] ?? '').split(',').map(Number);
  const checkedCartIds = visitor === undefined ? undefined : mergeVisitorCart(state, visitor, customer, ticked);
  Object.assign(session, { failedSignIns: 0, failedRegistrations: 0, imageCode: undefined });
  return {
    loginInfo: customer.token,
    customer,
    cartNum: state.cart(customer.id).length,
    hadBuyJbac: false,
    googleAds: false,
    checkedCartIds,
    responseInfo: { state: 0 },
  };
}
