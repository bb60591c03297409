import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { of } from 'rxjs';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { LocaleChoice } from './locale-choice.service';

it('sets the language once after a double tap, on the phone and in the account', async () => {
  const info = ClientInfo.instance;
  Object.assign(info, { customer: { id: 7 }, lang: 'en', linkLang: 'fr' });
  const happened: string[] = [];
  const record = (name: string) => () => {
    happened.push(`${name} ${info.lang}`);
    return of(null);
  };
  info.zvEvent.register(AppEvent.Home_Reload_1, record('reload'));
  const navigateRoot = async () => void record('home')();
  TestBed.configureTestingModule({
    providers: [
      { provide: NavController, useValue: { navigateRoot } },
      { provide: CustomerRest, useValue: { updateCustomerCurrencyLang: record('account') } },
      { provide: IndexRest, useValue: { appLoginDataRecording: record('record') } },
    ],
  });
  const choice = TestBed.inject(LocaleChoice);
  // the second tap hits the next row
  await Promise.all([choice.setLanguage('de'), choice.setLanguage('es')]);
  expect(happened).toEqual(['record de', 'account de', 'reload de', 'home de']);
  expect(await TestBed.inject(StorageService).getLang()).toBe('de');
  expect(info.linkLang).toBeUndefined();
});
