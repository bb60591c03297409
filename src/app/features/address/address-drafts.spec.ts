import { ClientInfo } from '../../core/session/client-info';
import { AddressDrafts } from './address-drafts.service';

it('shows the draft of a new address only to the customer who typed it', () => {
  const drafts = new AddressDrafts();
  const typedBy = (id: number) => {
    ClientInfo.instance.customer = { id } as ClientInfo['customer'];
    return drafts.open({});
  };
  typedBy(1).city = 'Cork';
  expect([typedBy(2).city, typedBy(1).city]).toEqual([undefined, 'Cork']);
});

it('offers no saved address as the draft of a new one', () => {
  const drafts = new AddressDrafts();
  // the server returned it with an id when it corrected the city
  Object.assign(drafts.open({}), { id: 55, city: 'Cork' });
  expect(drafts.open({})).not.toMatchObject({ id: 55 });
});
