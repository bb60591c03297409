import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom, Observable, of, Subject } from 'rxjs';
import { ModalController } from '../../../core/overlay-controllers';
import { CustomerAddress } from '../../../core/records/address';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { CountryRest } from '../../../core/rest/country-rest';
import { AddressFormComponent } from './address-form.component';

const openedPickers: string[] = [];
let pickerResult: object | undefined;

// missing outside of a browser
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
  openedPickers.length = 0;
  pickerResult = undefined;
  const create = async ({ component }: { component: { name: string } }) => {
    openedPickers.push(component.name);
    return { present: async () => undefined, onWillDismiss: async () => ({ data: pickerResult }) };
  };
  const checkOutRest = {
    loadCountryZip: () => of({ euCountryIds: [24] }),
    searchShippingAddressSetting: () =>
      of({
        state: 0,
        data: { CityTown: { regex: '^[a-z]+$', inputErrorMsg: 'City!' }, CountryRegion: { inputErrorMsg: 'Country!' } },
      }),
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

it('shows the message about the format only below a text from before the rules, and never below the country', () => {
  const hints = (form: AddressFormComponent) => form.sections.flat(2).flatMap(({ hint }) => hint ?? []);
  const address: CustomerAddress = { countryId: 24, countryName: 'Germany' };
  const form = open(address);
  address.city = 'B';
  expect(hints(form)).not.toContain('City!');
  expect(hints(form)).not.toContain('Country!');
  TestBed.resetTestingModule();
  expect(hints(open(address))).toContain('City!');
});

it.each([
  ['cityInput', []],
  ['countryDiv', ['ZvCountryPage']],
  ['stateInput', ['ZvProvincePage']],
])('focuses the field "%s" first and opens the pickers %o', async (field, pickers) => {
  open({ countryId: 24 }, field);
  await vi.waitFor(() => expect(document.activeElement?.id).toBe(field.replace('stateInput', 'stateDiv')));
  await vi.waitFor(() => expect(openedPickers.map((name) => name.replace(/^_/, ''))).toEqual(pickers));
});

it('shows the errors of a saved address at once, and keeps texts that are missing in a correction of the server', () => {
  const form = open({ id: 1, countryId: 24, areaCode: '49', cPFCode: 'DE1234567', city: 'Berlin 1' });
  expect(form.errors.get('cityInput')).toBe('City!');
  const corrected = { id: 1, countryId: 24, city: 'berlin', cPFCode: null } as unknown as CustomerAddress;
  form.showRejection(ResponseState.AddressCorrected, corrected);
  expect(form.address).toMatchObject({ areaCode: '49', cPFCode: 'DE1234567', city: 'berlin' });
  expect(form.errors.has('cityInput')).toBe(false);
});

it.each([
  ['Ber', ''],
  ['Berlin', 'Berlin'],
])('replaces the state "%s" by "%s" if the list of states arrives while it is being typed', (typed, expected) => {
  const list = new Subject<object>();
  const form = open({ countryId: 24 }, undefined, list);
  document.getElementById('stateInput')!.focus();
  form.address.state = typed;
  list.next({ message: '["Berlin"]' });
  list.complete();
  expect(form.address.state).toBe(expected);
});

it('clears the state and the tax numbers when the country changes', async () => {
  const form = open({ countryId: 24, state: 'Berlin', cPFCode: 'DE1234567', anotherCPFCode: 'DE9' });
  pickerResult = { id: 34, name: 'France' };
  await form.clickSelectCountry();
  expect(form.address).toMatchObject({ countryId: 34, state: '', cPFCode: '', anotherCPFCode: '' });
});

it.each(['SW1A 1AA', 'SW1A1AA'])('finds a place whose postal code the server knows as "%s"', async (known) => {
  const texts = { firstName: 'Ann', lastName: 'Lee', phone: '1', street1: 'The Mall', state: 'London', city: 'london' };
  const form = open({ ...texts, countryId: 35, zip: 'SW1A 1AA' });
  Object.assign(TestBed.inject(CheckOutRest), {
    checkZipCode: (...[, , , zip]: string[]) => of({ state: ResponseState.Success, data: zip === known }),
  });
  const indicator = { present: async () => undefined, dismiss: async () => true };
  vi.spyOn(TestBed.inject(LoadingController), 'create').mockResolvedValue(
    indicator as unknown as HTMLIonLoadingElement,
  );
  expect(await firstValueFrom(form.save(({ zip }) => of(zip)))).toBe('SW1A1AA');
});
