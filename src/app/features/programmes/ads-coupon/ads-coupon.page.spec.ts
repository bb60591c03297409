import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { NEVER, Observable, of, throwError } from 'rxjs';
import { SettingRest } from '../../../core/rest/setting-rest';
import { AdsCouponPage } from './ads-coupon.page';

function openPage(response: Observable<string | null>) {
  vi.useFakeTimers();
  const navigateRoot = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      { provide: SettingRest, useValue: { html: () => response } },
      { provide: NavController, useValue: { navigateRoot } },
    ],
  });
  const fixture = TestBed.createComponent(AdsCouponPage);
  fixture.detectChanges();
  fixture.componentInstance.ionViewDidEnter();
  fixture.detectChanges();
  const tap = (selector: string) => fixture.nativeElement.querySelector(selector).click();
  /** Returns the opened pages, each with its `toPromotion`: 1 after a tap on the promotion. */
  const exits = () => navigateRoot.mock.calls.map(([path, { queryParams }]) => [path, queryParams.toPromotion]);
  return { page: fixture.componentInstance, tap, exits };
}

it.each([
  ['5', 5000],
  ['2.9', 2000],
  ['0', 1000],
  ['-3', 1000],
])('closes an advertisement with skipTime="%s" after %i milliseconds', (skipTime, after) => {
  const { page, exits } = openPage(of(`<p style="color: #fff" skipTime="${skipTime}" skipColor="#000">New</p>#note`));
  expect([page.htmlTxt.endsWith('</p>'), page.skipColor]).toEqual([true, '#000']);
  vi.advanceTimersByTime(after - 1);
  expect(exits()).toEqual([]);
  vi.advanceTimersByTime(60_000);
  expect(exits()).toEqual([['/tabs/home', 0]]);
});

it('stays open if skipTime is no number, and opens nothing after the customer has left it', () => {
  const { page, exits } = openPage(of('<p skipTime="soon">New</p>#'));
  vi.advanceTimersByTime(60_000);
  expect([page.autoSkipSeconds, page.skipColor, exits()]).toEqual([15, null, []]);

  TestBed.resetTestingModule();
  const other = openPage(of('<p skipTime="3">New</p>#'));
  other.page.ionViewDidLeave();
  vi.advanceTimersByTime(60_000);
  expect(other.exits()).toEqual([]);
});

it('opens the home page after a tap on the promotion, unless the tapped element is nested too deeply', () => {
  const { tap, exits } = openPage(
    of('<b clickPromotionIndex="1"><i><i><i><i class="near"><i class="deep">x</i></i></i></i></i></b>#'),
  );
  tap('.deep');
  expect(exits()).toEqual([]);
  tap('.near');
  expect(exits()).toEqual([['/tabs/home', 1]]);
});

it.each([
  ['empty', of(null)],
  ['without an end mark', of('no end mark')],
  ['an error', throwError(() => ({ type: 'server' }))],
])('opens the home page at once when the response is %s', (_, response) =>
  expect(openPage(response).exits()).toEqual([['/tabs/home', 0]]),
);

it('opens the home page after 15 seconds without a response', () => {
  const { exits } = openPage(NEVER);
  vi.advanceTimersByTime(14_999);
  expect(exits()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(exits()).toEqual([['/tabs/home', 0]]);
});
