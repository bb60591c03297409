import { ClientInfo } from '../session/client-info';

/** An id or a code as pages hold it: a number from the server, a text from an address. */
export type Id = number | string;

/** Absent for a visitor. */
export type CustomerId = number | undefined;

// What the clients take from the session at the moment of a call, under the server's names.
// A value that is not there is left out of the query, and stands as "null" in a path.

export function customerParams() {
  return { customerId: ClientInfo.instance.customerId };
}

export function visitorParams() {
  return { cookieCustomerId: ClientInfo.instance.cookieCustomerId };
}

/** The customer, else the visitor. */
export function ownerParams() {
  return { customerId: ClientInfo.instance.getCartCustomerId() };
}

export function currencyParams() {
  return { currencyId: ClientInfo.instance.currencyId };
}

/** Visitor and ticked cart lines, which go over to the customer who signs in. */
export function visitorCartParams() {
  return { ...visitorParams(), checkedCartId: ClientInfo.instance.getCurrentCheckedItemIds };
}
