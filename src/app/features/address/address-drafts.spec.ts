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
