import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { NEVER, Observable, of, throwError } from 'rxjs';
import { SettingRest } from '../../../core/rest/setting-rest';
import { AdsCouponPage } from './ads-coupon.page';

function open(answer: Observable<string | null>) {
  vi.useFakeTimers();
  const navigateRoot = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      { provide: SettingRest, useValue: { html: () => answer } },
      { provide: NavController, useValue: { navigateRoot } },
    ],
  });
  const fixture = TestBed.createComponent(AdsCouponPage);
  fixture.detectChanges();
  fixture.componentInstance.ionViewDidEnter();
  fixture.detectChanges();
  const tap = (selector: string) => fixture.nativeElement.querySelector(selector).click();
  /** Where to the customer was led: 1 with the wish for what was advertised. */
  const left = () => navigateRoot.mock.calls.map(([path, { queryParams }]) => [path, queryParams.toPromotion]);
  return { page: fixture.componentInstance, tap, left };
}

it.each([
  ['5', 5000],
  ['2.9', 2000],
  ['0', 1000],
  ['-3', 1000],
])('leaves %s seconds by itself after %i milliseconds', (skipTime, after) => {
  const { page, left } = open(of(`<p style="color: #fff" skipTime="${skipTime}" skipColor="#000">New</p>#note`));
  expect([page.htmlTxt.endsWith('</p>'), page.skipColor]).toEqual([true, '#000']);
  vi.advanceTimersByTime(after - 1);
  expect(left()).toEqual([]);
  vi.advanceTimersByTime(60_000);
  expect(left()).toEqual([['/tabs/home', 0]]);
});

it('stays until a tap when the shop names no time, and a page that was left leads nowhere', () => {
  const { page, left } = open(of('<p skipTime="soon">New</p>#'));
  vi.advanceTimersByTime(60_000);
  expect([page.autoSkipSeconds, page.skipColor, left()]).toEqual([15, null, []]);

  TestBed.resetTestingModule();
  const other = open(of('<p skipTime="3">New</p>#'));
  other.page.ionViewDidLeave();
  vi.advanceTimersByTime(60_000);
  expect(other.left()).toEqual([]);
});

it('knows the promotion by a tap on it, or not too deep inside', () => {
  const { tap, left } = open(
    of('<b clickPromotionIndex="1"><i><i><i><i class="near"><i class="deep">x</i></i></i></i></i></b>#'),
  );
  tap('.deep');
  expect(left()).toEqual([]);
  tap('.near');
  expect(left()).toEqual([['/tabs/home', 1]]);
});

it.each([
  ['nothing', of(null)],
  ['an empty page', of('no mark of its end')],
  ['a failure', throwError(() => ({ type: 'server' }))],
])('%s holds nobody up', (_, answer) => expect(open(answer).left()).toEqual([['/tabs/home', 0]]));

it('nobody waits longer than the way out says', () => {
  const { left } = open(NEVER);
  vi.advanceTimersByTime(14_999);
  expect(left()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(left()).toEqual([['/tabs/home', 0]]);
});
