import { ClientInfo } from '../session/client-info';

/** A number from the server, or a text from a URL. */
export type Id = number | string;

/** Undefined for a visitor. */
export type CustomerId = number | undefined;

// These functions return values of the current session as query parameters. Undefined values are left out of a query, and
// become "null" in a path.

export function customerParams() {
  return { customerId: ClientInfo.instance.customerId };
}

export function visitorParams() {
  return { cookieCustomerId: ClientInfo.instance.cookieCustomerId };
}

/** `customerId` is the visitor's id if no customer is signed in. */
export function cartCustomerParams() {
  return { customerId: ClientInfo.instance.getCartCustomerId() };
}

export function currencyParams() {
  return { currencyId: ClientInfo.instance.currencyId };
}

/** Customer and currency: most responses depend on both. */
export function sessionParams() {
  return { ...customerParams(), ...currencyParams() };
}

/** For a sign-in: the server moves the visitor's cart to the customer, and keeps the selection. */
export function visitorCartParams() {
  return { ...visitorParams(), checkedCartId: ClientInfo.instance.getCurrentCheckedItemIds };
}
