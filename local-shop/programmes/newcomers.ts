import type { Call } from '../call';
import type { Account } from '../state';

const AMERICA = 103;

/** Whoever has not ordered yet: visitors, and customers until their first order. */
export const isNewcomer = ({ state, customer }: Pick<Call, 'state' | 'customer'>): boolean =>
  !customer || !state.orders.of(customer.id).length;

/** Where the customer's orders go, as far as the shop knows. */
export function countryOf(customer: Account | undefined): number {
  const { addresses = [] } = customer ?? {};
  const address = addresses.find(({ addressType }) => addressType.includes('Shipping')) ?? addresses[0];
  return address?.countryId ?? AMERICA;
}
