import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Observable, of, Subject } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { CustomerAddress } from '../../../core/records/address';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { CountryRest } from '../../../core/rest/country-rest';
import { AddressFormComponent } from './address-form.component';

const opened: string[] = [];
/** What the next picker answers. */
let picked: object | undefined;

// not there outside of a browser
beforeAll(() => {
  vi.stubGlobal('CSS', { escape: String });
  Element.prototype.scrollIntoView ??= () => undefined;
});
afterAll(() => void vi.unstubAllGlobals());

function open(
  address: CustomerAddress,
  focusFieldId?: string,
  provinces: Observable<object> = of({ message: '["Berlin"]' }),
) {
  opened.length = 0;
  picked = undefined;
  const create = async ({ component }: { component: { name: string } }) => {
    opened.push(component.name);
    return { present: async () => undefined, onWillDismiss: async () => ({ data: picked }) };
  };
  const checkOutRest = {
    loadCountryZip: () => of({ euCountryIds: [24] }),
    searchShippingAddressSetting: () =>
      of({ state: 0, data: { CityTown: { regex: '^[a-z]+$', inputErrorMsg: 'City!' } } }),
  };
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      { provide: ModalController, useValue: { create } },
      { provide: CheckOutRest, useValue: checkOutRest },
      { provide: CountryRest, useValue: { provinces: () => provinces } },
    ],
  });
  const fixture = TestBed.createComponent(AddressFormComponent);
  fixture.componentRef.setInput('address', address);
  fixture.componentRef.setInput('focusFieldId', focusFieldId);
  fixture.detectChanges();
  return fixture.componentInstance;
}

it.each([
  ['cityInput', []],
  ['countryDiv', ['ZvCountryPage']],
  ['stateInput', ['ZvProvincePage']],
])('begins with %s and opens %o', async (field, pickers) => {
  open({ countryId: 24 }, field);
  await vi.waitFor(() => expect(document.activeElement?.id).toBe(field.replace('stateInput', 'stateDiv')));
  await vi.waitFor(() => expect(opened.map((name) => name.replace(/^_/, ''))).toEqual(pickers));
});

it('a saved address says at once what is wrong with it; what the shop corrects keeps what the shop leaves out', () => {
  const form = open({ id: 1, countryId: 24, areaCode: '49', cPFCode: 'DE1234567', city: 'Berlin 1' });
  expect(form.errors.get('cityInput')).toBe('City!');
  const corrected = { id: 1, countryId: 24, city: 'berlin', cPFCode: null } as unknown as CustomerAddress;
  form.showRejection(ResponseState.AddressCorrected, corrected);
  expect(form.address).toMatchObject({ areaCode: '49', cPFCode: 'DE1234567', city: 'berlin' });
  expect(form.errors.has('cityInput')).toBe(false);
});

it.each([
  ['berlin ', {}, 'Berlin'],
  ['Brelin', {}, ''],
  // an old address may have one that the list lacks by now
  ['Bayern', { id: 1, state: 'Bayern' }, 'Bayern'],
])('of a state typed as "%s" before the list came, to %o, stays "%s"', (typed, saved, kept) => {
  const list = new Subject<{ message: string }>();
  const form = open({ countryId: 24, ...saved }, undefined, list);
  form.address.state = typed;
  list.next({ message: '["Berlin"]' });
  list.complete();
  expect([form.address.state, form.errors.has('stateDiv')]).toEqual([kept, !kept]);
});

it('another country knows neither the state nor the tax numbers of the one before', async () => {
  const form = open({ countryId: 24, state: 'Berlin', cPFCode: 'DE1234567', anotherCPFCode: 'DE9' });
  picked = { id: 34, name: 'France' };
  await form.clickSelectCountry();
  expect(form.address).toMatchObject({ countryId: 34, state: '', cPFCode: '', anotherCPFCode: '' });
});
