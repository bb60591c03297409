import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { CustomerAddress } from '../../core/records/address';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { AddressSaver } from './address-saver.service';

const lostResponse = throwError(() => ({ outcome: 'unknown' }) as HttpError);
const berlin: CustomerAddress = { id: 7, firstName: 'Tom', city: 'Berlin', countryId: 24, companyName: '' };

const events: string[] = [];
let savedAddresses: CustomerAddress[];
const addressSaver = () => TestBed.inject(AddressSaver);
const save = (address: CustomerAddress, response = of('saved'), toResponse = () => 'found' as string | undefined) => {
  const request = defer(() => (events.push('sent'), response));
  const observer = {
    next: (result: string) => events.push(result),
    error: ({ outcome }: HttpError) => events.push(outcome),
  };
  addressSaver().save(address, request, toResponse).subscribe(observer);
  vi.runAllTimers();
  return events.splice(0);
};

beforeEach(() => {
  vi.useFakeTimers();
  savedAddresses = [{ ...berlin, companyName: undefined }];
  TestBed.configureTestingModule({
    providers: [{ provide: CheckOutRest, useValue: { addressList: () => defer(() => of(savedAddresses)) } }],
  });
});

it('treats an address as saved after a lost response if the server has all of its texts', () => {
  expect(save(berlin, lostResponse)).toEqual(['sent', 'found']);
  for (const change of [{ companyName: 'Lind GmbH' }, { cPFCode: 'DE1234567' }, { fax: '1' }]) {
    expect(save({ ...berlin, ...change }, lostResponse)).toEqual(['sent', 'unknown']);
  }
  // the address is saved, but not as the default one
  expect(save(berlin, lostResponse, () => undefined)).toEqual(['sent', 'unknown']);
});

it('searches for a new address before sending it again after a lost response', () => {
  const { id, ...added } = { ...berlin, city: 'Bonn' };
  expect(save(added, lostResponse)).toEqual(['sent', 'unknown']);
  expect(save({ ...berlin, cPFCode: 'DE1234567' })).toEqual(['sent', 'saved']);
  expect(save({ ...berlin, id })).toEqual(['sent', 'saved']);
  savedAddresses = [{ ...added, id: 8 }];
  addressSaver().saved$.subscribe(() => events.push('address book outdated'));
  expect(save(added)).toEqual(['address book outdated', 'found']);
});
