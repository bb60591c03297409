import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { Subject } from 'rxjs';
import { ClientInfo } from '../session/client-info';
import { BrowserOpener } from './browser-opener';
import { CommonUtils } from './common-utils';
import { ObjectUtils } from './object-utils';
import { RouteHistoryService } from './route-history.service';

const { isBlank, isEmail, isEmpty, isNumeric, isTrue } = CommonUtils;

it.each([
  [isEmpty, [undefined, null, '', []], [' ', [0]]],
  [isBlank, [undefined, '', '   '], ['x', ' x ']],
  [isEmail, ['a+b.c-d_e@mail.shop.de', 'x@y.io'], ['x@y', 'x@y.i', 'x@', 'a b@c.de', 'x@y.com>']],
  [isTrue, ['true', 'x', 1], ['false', '', 0, undefined, false]],
  [isNumeric, [12, '12', ' 1.5 ', '-3'], ['12a', '', undefined, null, Infinity]],
] as [(value: unknown) => boolean, unknown[], unknown[]][])(
  '%o accepts and rejects the right values',
  (test, yes, no) => {
    expect(yes.filter((value) => !test.call(CommonUtils, value))).toEqual([]);
    expect(no.filter((value) => test.call(CommonUtils, value))).toEqual([]);
  },
);

it('splits the remaining time into digits', () => {
  const [minute, hour, day] = [60, 3600, 86400];
  const clock = { m1: '0', m2: '1', s1: '0', s2: '1' };
  expect(CommonUtils.getCountDownTime(0)).toBeUndefined();
  expect(CommonUtils.getCountDownTime(hour + minute + 1)).toEqual({ h1: '0', h2: '1', ...clock });
  expect(CommonUtils.getCountDownTime(120 * hour + minute + 1)).toEqual({ h1: '12', h2: '0', ...clock });

  const rest = { d4: '', d5: '', d6: '', h1: '2', h2: '3', ...clock };
  const days = (count: number) => CommonUtils.getCountDownTimeHaveDay(count * day + 23 * hour + minute + 1);
  expect(days(1)).toEqual({ day: 1, d1: '', d2: '0', d3: '1', ...rest });
  expect(days(45)).toEqual({ day: 45, d1: '', d2: '4', d3: '5', ...rest });
  expect(days(123)).toEqual({ day: 123, d1: '1', d2: '2', d3: '3', ...rest });
});

it('turns a record into a map with number keys', () => {
  expect(CommonUtils.toMap({ 1: 'a', x: 'b' })).toEqual(
    new Map<unknown, string>([
      [1, 'a'],
      ['x', 'b'],
    ]),
  );
  expect(CommonUtils.toMap(undefined)).toBeUndefined();
});

it('returns the web site of each language, or the main one', () => {
  ClientInfo.instance.lang = 'de';
  const german = CommonUtils.getSiteWeb();
  ClientInfo.instance.lang = 'xx';
  const main = CommonUtils.getSiteWeb();
  ClientInfo.instance.lang = 'en';
  expect([german === main, main]).toEqual([false, CommonUtils.getSiteWeb()]);
});

it('copies nested records into an existing one', () => {
  const source = { ids: [1, 2], names: { a: 'x' }, none: null };
  const target = { ids: [7, 8, 9], names: { b: 'y' }, own: true };
  const copy = ObjectUtils.deepCopy(source, target);
  source.ids.push(3);
  expect(copy).toBe(target);
  expect(copy).toEqual({ ids: [1, 2], names: { a: 'x' }, none: null, own: true });
});

it.each([
  ['https://www.zorvani.test/HelpCenter?a=1', '_blank'],
  ['http://zorvani.test/ä b', '_blank'],
  ['mailto:sales@zorvani.test', '_self'],
  ['javascript:alert(1)', undefined],
  [' JavaScript:alert(1)', undefined],
  ['intent://scan#Intent;end', undefined],
  ['file:///etc/hosts', undefined],
  ['/silver-sale.html', '_blank'],
])('opens only allowed URLs: %s in %s', (address, target) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  BrowserOpener.open(address);
  expect(open.mock.calls.map(([, name]) => name)).toEqual(target ? [target] : []);
});

it('opens the app store on phones', () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  BrowserOpener.open('itms-apps://apps.example.com/app/1');
  expect(open).toHaveBeenCalledWith('itms-apps://apps.example.com/app/1', '_self');
});

it.each([
  ['www.elsewhere.test/sale', 'https://www.elsewhere.test/sale'],
  ['http://elsewhere.test/sale', 'http://elsewhere.test/sale'],
  ['http://de.zorvani.test/sale', 'https://de.zorvani.test/sale'],
])('opens %s as %s', (address, url) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  BrowserOpener.open(address);
  expect(open.mock.lastCall?.[0]).toBe(url);
});

it('opens links in texts above the app, unless their page has handled them', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  BrowserOpener.interceptLinks();
  document.body.innerHTML = `
    <a href="https://elsewhere.test/a"><b>1</b></a><a href="sale.html"><b>2</b></a><a href="#top"><b>3</b></a>
    <a data-url="https://elsewhere.test"><b>4</b></a><a class="own" href="/x"><b>5</b></a>
    <a href="tel:+353"><b>6</b></a><a href=""><b>7</b></a><map><area href="/map.html" /></map>`;
  document.querySelector('.own')!.addEventListener('click', (tap) => tap.preventDefault());
  const isPrevented = [...document.querySelectorAll('b, area')].map((word) => {
    const tap = new MouseEvent('click', { bubbles: true, cancelable: true });
    word.dispatchEvent(tap);
    return tap.defaultPrevented;
  });
  expect(isPrevented).toEqual([true, true, true, false, true, false, true, true]);
  const site = CommonUtils.getSiteWeb();
  const opened = ['https://elsewhere.test/a', `${site}/sale.html`, `${site}/map.html`];
  expect(open.mock.calls.map(([address]) => address)).toEqual(opened);
});

it('returns the URL before the last navigation', () => {
  const events = new Subject();
  TestBed.configureTestingModule({ providers: [{ provide: Router, useValue: { url: '/cart', events } }] });
  const history = TestBed.inject(RouteHistoryService);
  expect(history.getPreviousUrl()).toBeUndefined();
  events.next(new NavigationEnd(1, '/order-detail?id=1', '/order-detail'));
  expect(history.getPreviousUrl()).toBe('/cart');
  events.next(new NavigationEnd(2, '/order-list', '/order-list'));
  expect(history.getPreviousUrl()).toBe('/order-detail?id=1');
});
