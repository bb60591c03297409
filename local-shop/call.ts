import type { Language } from '../src/app/core/languages';
import type { Currency } from '../src/app/core/records/session';
import { ResponseState } from '../src/app/core/response-state';
import type { Account, Session, ShopState } from './state';

/** Visitor ids start here, so that none is taken for a customer's. */
export const FIRST_VISITOR_ID = 9_000_001;

/** Answers a request that names somebody else's data, or that the shop can't make sense of. */
export class Refusal extends Error {
  constructor(readonly status: number) {
    super(`refused with ${status}`);
  }
}

/** One request, as a route sees it. */
export interface Call {
  state: ShopState;
  /** The signed-in customer, known by the token of the request. */
  customer?: Account;
  /** The visitor id that the request names, also for a signed-in customer. */
  visitor?: number;
  /** Owner of cart and wish lists: the customer, else the visitor. */
  owner?: number;
  /** What the server remembers under the cookie of this browser. */
  session: Session;
  /** Currency of the amounts that the answer shows. */
  currency: Currency;
  lang: string;
  /** Site of the country that the request comes from, taken from the browser's first language. */
  site: Language;
  params: Record<string, string>;
  query: Record<string, string>;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each endpoint has a body of its own
  body: any;
}

/** An answer that says only how it went. A journey may give the shop other numbers: they are read as it answers. */
export const withState = (name: keyof typeof ResponseState) => ({
  get state() {
    return ResponseState[name];
  },
});

/** Routes of one server area: 'GET cart/addToCart' or 'POST cart/remove/:owner' to the answer. */
export type Routes = Record<string, (call: Call) => unknown>;
