import type { Language } from '../src/app/core/languages';
import type { Currency } from '../src/app/core/records/session';
import { ResponseState } from '../src/app/core/response-state';
import type { Account, Session } from './accounts';
import type { ShopState } from './state';

/** Thrown for a request that names another customer's data or that can't be processed. */
export class Refusal extends Error {
  /** @param status the HTTP status of the response */
  constructor(readonly status: number) {
    super(`refused with ${status}`);
  }
}

/** A request to the shop, parsed for its route. */
export interface Call {
  state: ShopState;
  /** The signed-in customer, found by the token in the request. */
  customer?: Account;
  /** The visitor id in the request. A signed-in customer may have one, too. */
  visitor?: number;
  /** Id of the owner of the cart and the wish lists: the customer if signed in, otherwise the visitor. */
  owner?: number;
  /** The browser's server-side session, identified by a cookie. */
  session: Session;
  /** Currency for the amounts in the response. */
  currency: Currency;
  lang: string;
  /** The country's web site, taken from the browser's first language. */
  site: Language;
  params: Record<string, string>;
  query: Record<string, string>;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each endpoint has a body of its own
  body: any;
}

export type CartOwner = Pick<Call, 'state' | 'customer' | 'owner'>;

/** A response with only a state. The number is looked up on each use, because a test may replace the numbers. */
export const withState = (name: keyof typeof ResponseState) => ({
  get state() {
    return ResponseState[name];
  },
});

/** Routes of one server area. The keys are like 'POST cart/remove/:owner', the functions return the response. */
export type Routes = Record<string, (call: Call) => unknown>;
