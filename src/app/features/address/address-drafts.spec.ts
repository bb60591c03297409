import { ClientInfo } from '../../core/session/client-info';
import { AddressDrafts } from './address-drafts.service';

it('what one customer typed into a new address is not shown to the next', () => {
  const drafts = new AddressDrafts();
  const typedBy = (id: number) => {
    ClientInfo.instance.customer = { id } as ClientInfo['customer'];
    return drafts.open({});
  };
  typedBy(1).city = 'Cork';
  expect([typedBy(2).city, typedBy(1).city]).toEqual([undefined, 'Cork']);
});
