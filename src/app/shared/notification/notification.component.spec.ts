import { TestBed } from '@angular/core/testing';
import { ClientInfo } from '../../core/session/client-info';
import { NotificationComponent, shouldShowNotices } from './notification.component';

const notices = (...positions: (string | undefined)[]) =>
  positions.map((position) => ({ position, title: 'Holiday', contents: 'Closed on <b>1 May</b>' }));
const NO_CODE = -10086;

it.each([
  ['no list yet', undefined, []],
  ['an empty list', [], []],
  ['everywhere', notices('-1'), [0, 1, 2, NO_CODE]],
  ['home and the second group', notices(',0,2,'), [0, 2]],
  ['a code without its commas', notices('2'), []],
  ['no position', notices(undefined), []],
  ['the first notice decides', notices(',1,', '-1'), [1]],
])('shouldShowNotices() finds the pages for the notices: %s', (_, list, pages) => {
  expect([0, 1, 2, NO_CODE].filter((position) => shouldShowNotices(list, position))).toEqual(pages);
});

it('remembers that the notices were closed, but only on the home tab', () => {
  ClientInfo.instance.globalNotification = notices('-1', '-1');
  const open = (position: number) => {
    const fixture = TestBed.createComponent(NotificationComponent);
    Object.assign(fixture.componentInstance, { position, showNotification: true });
    fixture.detectChanges();
    const countOpenNotices = () => fixture.nativeElement.querySelectorAll('.contents').length;
    const tap = () => {
      fixture.nativeElement.querySelector('button').click();
      fixture.detectChanges();
      return countOpenNotices();
    };
    return { countOpenNotices, tap };
  };

  expect(open(2).tap()).toBe(0);
  expect(open(0).countOpenNotices()).toBe(2);
  expect(open(0).tap()).toBe(0);
  const restarted = open(0);
  expect(restarted.countOpenNotices()).toBe(0);
  expect(restarted.tap()).toBe(2);
  expect(open(0).countOpenNotices()).toBe(2);
});
