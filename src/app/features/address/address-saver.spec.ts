import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { CustomerAddress } from '../../core/records/address';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { AddressSaver } from './address-saver.service';

const lost = throwError(() => ({ outcome: 'unknown' }) as HttpError);
const berlin: CustomerAddress = { id: 7, firstName: 'Tom', city: 'Berlin', countryId: 24, companyName: '' };

const ends: string[] = [];
let kept: CustomerAddress[];
const saved = () => TestBed.inject(AddressSaver);
const save = (address: CustomerAddress, response = of('saved'), found = () => 'found' as string | undefined) => {
  const request = defer(() => (ends.push('sent'), response));
  const told = { next: (end: string) => ends.push(end), error: ({ outcome }: HttpError) => ends.push(outcome) };
  saved().save(address, request, found).subscribe(told);
  vi.runAllTimers();
  return ends.splice(0);
};

beforeEach(() => {
  vi.useFakeTimers();
  kept = [{ ...berlin, companyName: undefined }];
  TestBed.configureTestingModule({
    providers: [{ provide: CheckOutRest, useValue: { addressList: () => defer(() => of(kept)) } }],
  });
});

it('after a lost answer an address is saved when the shop has all of it', () => {
  expect(save(berlin, lost)).toEqual(['sent', 'found']);
  for (const change of [{ companyName: 'Lind GmbH' }, { cPFCode: 'DE1234567' }, { fax: '1' }]) {
    expect(save({ ...berlin, ...change }, lost)).toEqual(['sent', 'unknown']);
  }
  // it is there, but not as the standard address
  expect(save(berlin, lost, () => undefined)).toEqual(['sent', 'unknown']);
});

it('only a new address that may have arrived is looked for before it is sent again', () => {
  const { id, ...added } = { ...berlin, city: 'Bonn' };
  expect(save(added, lost)).toEqual(['sent', 'unknown']);
  expect(save({ ...berlin, cPFCode: 'DE1234567' })).toEqual(['sent', 'saved']);
  expect(save({ ...berlin, id })).toEqual(['sent', 'saved']);
  kept = [{ ...added, id: 8 }];
  expect(save(added)).toEqual(['found']);
});
