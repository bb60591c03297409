import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { of } from 'rxjs';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { LocaleChoice } from './locale-choice.service';

it('a language is chosen once, for this phone and for the account', async () => {
  const info = ClientInfo.instance;
  Object.assign(info, { customer: { id: 7 }, lang: 'en', linkLang: 'fr' });
  const happened: string[] = [];
  const tell = (what: string) => () => {
    happened.push(`${what} ${info.lang}`);
    return of(null);
  };
  info.zvEvent.register(AppEvent.Home_Reload_1, tell('reload'));
  const navigateRoot = async () => void tell('home')();
  TestBed.configureTestingModule({
    providers: [
      { provide: NavController, useValue: { navigateRoot } },
      { provide: CustomerRest, useValue: { updateCustomerCurrencyLang: tell('account') } },
      { provide: IndexRest, useValue: { appLoginDataRecording: tell('record') } },
    ],
  });
  const choice = TestBed.inject(LocaleChoice);
  // a second tap, on the row beside
  await Promise.all([choice.setLanguage('de'), choice.setLanguage('es')]);
  expect(happened).toEqual(['record de', 'account de', 'reload de', 'home de']);
  expect(await TestBed.inject(StorageService).getLang()).toBe('de');
  expect(info.linkLang).toBeUndefined();
});
