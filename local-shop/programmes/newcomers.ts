import type { Account } from '../accounts';
import type { Call } from '../call';

const AMERICA = 103;

/** Whether the visitor or customer has no order yet. */
export const isNewcomer = ({ state, customer }: Pick<Call, 'state' | 'customer'>): boolean =>
  !customer || !state.orders.of(customer.id).length;

/** Returns the country of the customer's shipping address. Default: United States. */
export function countryOf(customer: Account | undefined): number {
  const { addresses = [] } = customer ?? {};
  const address = addresses.find(({ addressType }) => addressType.includes('Shipping')) ?? addresses[0];
  return address?.countryId ?? AMERICA;
}
