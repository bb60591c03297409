import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { ClientInfo } from '../session/client-info';
import { changing, reading, withDefault, withoutErrorToast } from './endpoint';
import { HttpError } from './http-error';
import { HttpService } from './http-service';
import { RequestInterceptor } from './request-interceptor';
import { restartPendingReads } from './restartable';

const toasts: string[] = [];
const navigateRoot = vi.fn();
const NETWORK = ['Please check the network.'];
const ANY = ['System error!'];
let http: HttpService;
let server: HttpTestingController;

beforeEach(() => {
  vi.useFakeTimers();
  toasts.length = 0;
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(withInterceptorsFromDi()),
      provideHttpClientTesting(),
      { provide: HTTP_INTERCEPTORS, useClass: RequestInterceptor, multi: true },
      { provide: NavController, useValue: { navigateRoot } },
      {
        provide: ToastController,
        useValue: { create: async ({ message }: { message: string }) => (toasts.push(message), { present: vi.fn() }) },
      },
    ],
  });
  http = TestBed.inject(HttpService);
  server = TestBed.inject(HttpTestingController);
});

afterEach(() => server.verify());

const next = (): TestRequest => server.expectOne(() => true);

function fail(request: TestRequest, status: number): void {
  if (status) request.flush(null, { status, statusText: 'failed' });
  else request.error(new ProgressEvent('error'));
}

function outcome(changes: boolean): { answer?: unknown; error?: HttpError } {
  const result: { answer?: unknown; error?: HttpError } = {};
  const endpoint = changes ? changing`cart/addToCart` : reading`cart/addToCart`;
  http
    .get(endpoint)
    .subscribe({ next: (answer) => (result.answer = answer), error: (error) => (result.error = error) });
  return result;
}

describe('a failed request', () => {
  it.each([
    // status, offline, sent again, toast, error
    [0, false, true, NETWORK, { fatal: true, type: 'notFound', status: '0', outcome: 'unknown' }],
    [0, true, true, NETWORK, { fatal: true, type: 'network', status: '-1', outcome: 'unsent' }],
    [404, false, true, ANY, { fatal: true, type: 'notFound', outcome: 'refused' }],
    [403, false, false, ANY, { fatal: false, type: 'unknown', outcome: 'refused' }],
    [500, false, false, ['Server internal error.'], { fatal: false, type: 'server', outcome: 'unknown' }],
    [410, false, false, [], { fatal: false, type: 'upgrade', outcome: 'refused' }],
    [503, false, false, ANY, { fatal: false, type: 'unknown', outcome: 'unknown' }],
  ])('with status %i (offline: %s)', async (status, offline, again, toast, error) => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!offline);
    const read = outcome(false);
    fail(next(), status);
    if (again) {
      vi.advanceTimersByTime(999);
      server.expectNone(() => true);
      vi.advanceTimersByTime(1);
      fail(next(), status);
    }
    expect(read.error).toMatchObject(error);

    const change = outcome(true);
    fail(next(), status);
    expect(change.error).toMatchObject(error);
    await vi.advanceTimersByTimeAsync(5000);
    expect(toasts).toEqual([...toast, ...toast]);
    if (status === 410) expect(navigateRoot).toHaveBeenCalledWith('/system-upgrade-tabs/home');
  });

  it('that ran out of time is told apart, and its repetition may succeed', () => {
    const read = outcome(false);
    const first = next();
    vi.advanceTimersByTime(20_000);
    expect(first.cancelled).toBe(true);
    vi.advanceTimersByTime(1000);
    next().flush({ done: true });
    expect([read.answer, toasts]).toEqual([{ done: true }, []]);
  });
});

it.each([
  [null, null],
  [
    { rate: null, days: 0, name: '', boxes: [null, { at: null }], by: { '1': null } },
    { days: 0, name: '', boxes: [null, {}], by: {} },
  ],
  // where the two differ
  [
    { cond: { type: 0, sort: null }, fee: { sure: null } },
    { cond: { type: 0, sort: null }, fee: { sure: null } },
  ],
])('takes null for absent, but not a whole answer or an item of a list: %j', (sent, arrived) => {
  const answered = vi.fn();
  http.get(reading`order/detail`).subscribe(answered);
  next().flush(sent);
  expect(answered.mock.calls).toStrictEqual([[arrived]]);
});

it.each([
  [null, []],
  [[7], [7]],
])('of an endpoint that may have nothing to tell, an empty answer is that: %j', (sent, arrived) => {
  const answered = vi.fn();
  http.get(withDefault(reading`customer/customerAddressBook`, [])).subscribe(answered);
  next().flush(sent);
  expect(answered.mock.calls).toStrictEqual([[arrived]]);
});

it('leaves the telling to whoever shows the failure', async () => {
  http.get(changing`cart/addToCart`).subscribe({ error: (failure: HttpError) => (failure.isHandled = true) });
  fail(next(), 500);
  await vi.advanceTimersByTimeAsync(10);
  expect(toasts).toEqual([]);
});

it('a quiet request fails without a toast', async () => {
  http.post(withoutErrorToast(changing`index/jslogs`)).subscribe({ error: () => undefined });
  fail(next(), 500);
  await vi.advanceTimersByTimeAsync(10);
  expect(toasts).toEqual([]);
});

it('says who asks and drops what has no value', () => {
  ClientInfo.instance.lang = 'de';
  const params = { customerId: undefined, currencyId: 1, isSelected: false, name: '', ids: [3, 8] };
  http.post(reading`product/list/${'a/b'}/${null}`, undefined, params).subscribe();
  const { request } = next();
  expect(request.urlWithParams).toMatch(/\/product\/list\/a%2Fb\/null\?currencyId=1&isSelected=false&name=&ids=3,8$/);
  expect(request.body).toEqual({});
  expect(request.withCredentials).toBe(true);
  expect(request.headers.get('zv-lang')).toBe('de');
  expect(request.headers.get('loginInfo')).toBe('false');
  http.get(reading`validateCode`).subscribe();
  expect(next().request.responseType).toBe('text');
});

it('asks again for what was on its way when a heart changed, and makes no change twice', () => {
  const read = outcome(false);
  const old = next();
  restartPendingReads();
  expect(old.cancelled).toBe(true);
  next().flush({ hasWish: true });
  restartPendingReads();
  expect(read.answer).toEqual({ hasWish: true });

  outcome(true);
  restartPendingReads();
  next().flush({});
});
