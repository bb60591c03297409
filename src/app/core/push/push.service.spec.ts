import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { NavController } from '@ionic/angular/nav-controller';
import { of, throwError } from 'rxjs';
import { push, PushListener } from '../../platform/push';
import { Overlays } from '../overlays';
import { Customer } from '../records/session';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { ClientInfo } from '../session/client-info';
import { SessionWatcher } from '../session/session-watcher.service';
import { PushService } from './push.service';

let listeners: PushListener[];
/** Effects of a message on the screen, in order. */
const effects: string[] = [];
const navCtrl = { navigateForward: vi.fn(), navigateRoot: vi.fn() };
const customerRest = { saveToken: vi.fn(), receiveMessage: vi.fn() };
const indexRest = { urlParse: vi.fn() };

const start = () => TestBed.inject(PushService).init();

beforeEach(() => {
  for (const mock of [navCtrl, customerRest, indexRest].flatMap((part) => Object.values(part))) mock.mockReset();
  listeners = [];
  effects.length = 0;
  navCtrl.navigateForward.mockImplementation((path) => effects.push(path));
  vi.spyOn(push, 'requestPermission').mockResolvedValue(true);
  vi.spyOn(push, 'listen').mockImplementation(async (listener) => void listeners.push(listener));
  vi.spyOn(push, 'register').mockResolvedValue();
  for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  customerRest.saveToken.mockReturnValue(throwError(() => 'offline'));
  customerRest.receiveMessage.mockReturnValue(throwError(() => 'offline'));
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
  TestBed.configureTestingModule({
    providers: [
      { provide: NavController, useValue: navCtrl },
      { provide: CustomerRest, useValue: customerRest },
      { provide: IndexRest, useValue: indexRest },
      { provide: Overlays, useValue: { closeAll: async () => effects.push('cleared') } },
    ],
  });
});

it('saves each new token, and again after a sign-in', async () => {
  ClientInfo.instance.cookieCustomerId = 9000001;
  await start();
  await start();
  listeners.forEach(({ onToken }) => ['', 'token'].forEach(onToken));
  expect(customerRest.saveToken.mock.calls).toEqual([[9000001, 'token', 'ios']]);
  expect(ClientInfo.instance.appToken).toBe('token');

  ClientInfo.instance.customer = { id: 7 } as Customer;
  TestBed.inject(SessionWatcher).notifyIfChanged();
  await Promise.resolve();
  expect(customerRest.saveToken.mock.lastCall).toEqual([7, 'token', 'ios']);
});

it('does not register without permission, and does nothing in a browser', async () => {
  vi.mocked(push.requestPermission).mockResolvedValue(false);
  await start();
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('web');
  await start();
  expect(push.requestPermission).toHaveBeenCalledOnce();
  expect(push.register).not.toHaveBeenCalled();
});

const WEB = 'https://www.zorvani.test/new-arrivals';

it.each([
  ['an app route', { messageId: '5', link: 'coupon?tab=1' }, '5', 'coupon?tab=1'],
  ['a URL of the web site', { messageId: '5', link: WEB }, '5', 'promotion-index'],
  ['nested data', { aps: { 'url-args': [{ messageId: '5', link: 'coupon' }] } }, '5', 'coupon'],
  ['nested and other data', { link: 'cart', aps: { 'url-args': [{ messageId: '5', link: 'coupon' }] } }, '5', 'cart'],
  ['a URL of another site', { link: 'https://elsewhere.test/' }, undefined, undefined],
  ['no data', undefined, undefined, undefined],
])('opens the page of a message with %s', async (_, data, messageId, page) => {
  indexRest.urlParse.mockReturnValue(of({ state: 1, data: { type: 1 } }));
  await start();
  listeners.forEach(({ onTap }) => onTap(data));
  // if the tap has started the app, the token comes later
  listeners.forEach(({ onToken }) => onToken('token'));
  expect(customerRest.receiveMessage.mock.calls).toEqual(messageId ? [[messageId, 'token', 'ios']] : []);
  await new Promise((resolve) => setTimeout(resolve));
  expect(effects).toEqual(page ? ['cleared', page] : []);
});
