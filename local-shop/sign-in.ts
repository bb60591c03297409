import type { LoginResult } from '../src/app/core/records/sign-in';
import type { Account, Session } from './accounts';
import type { Call } from './call';
import { mergeVisitorCart } from './cart/rules';

/** Number of consecutive failures after which the image code is required. */
const FAILURES_BEFORE_IMAGE_CODE = 3;

export const needsImageCode = (failed: number) => failed >= FAILURES_BEFORE_IMAGE_CODE;

/**
 * Whether the customer typed the last image code. It stays valid after a failure, as the app shows the same picture.
 */
export function matchesImageCode(session: Session, typed: string | undefined): boolean {
  return !!session.imageCode && typed?.trim().toUpperCase() === session.imageCode;
}

/** Returns the visitor id of this browser. Creates one if necessary. */
export const ensureVisitorId = ({ state, session, visitor }: Call) =>
  visitor ?? (session.visitor ??= state.newVisitor());

/** Returns the response to a failed sign-in. State -3 makes the app ask for the image code from now on. */
export const loginRefusal = (message: string, failed: number): LoginResult => ({
  responseInfo: { state: needsImageCode(failed) ? -3 : -1, message },
});

/** Moves the visitor's cart to the customer, resets the failure counts and returns the response. */
export function completeSignIn({ state, session, visitor, query }: Call, customer: Account): LoginResult {
  const selectedIds = (query['checkedCartId'] ?? '').split(',').map(Number);
  const checkedCartIds = visitor === undefined ? undefined : mergeVisitorCart(state, visitor, customer, selectedIds);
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
