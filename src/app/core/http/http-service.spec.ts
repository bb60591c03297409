import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { ClientInfo } from '../session/client-info';
import { readEndpoint, slow, withDefault, withoutErrorToast, writeEndpoint } from './endpoint';
import { HttpError } from './http-error';
import { HttpService } from './http-service';
import { RequestInterceptor } from './request-interceptor';
import { restartPendingReads } from './restartable';

const toasts: string[] = [];
const navigateRoot = vi.fn();
const NETWORK_TOAST = ['Please check the network.'];
const DEFAULT_TOAST = ['System error!'];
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

const nextRequest = (): TestRequest => server.expectOne(() => true);

function failRequest(request: TestRequest, status: number): void {
  if (status) request.flush(null, { status, statusText: 'failed' });
  else request.error(new ProgressEvent('error'));
}

function sendRequest(isMutation: boolean): { response?: unknown; error?: HttpError } {
  const result: { response?: unknown; error?: HttpError } = {};
  const endpoint = isMutation ? writeEndpoint`cart/addToCart` : readEndpoint`cart/addToCart`;
  http
    .get(endpoint)
    .subscribe({ next: (response) => (result.response = response), error: (error) => (result.error = error) });
  return result;
}

describe('HttpService, when a request fails', () => {
  it.each([
    // status, offline, repeated, toast, error
    [0, false, true, NETWORK_TOAST, { fatal: true, type: 'notFound', status: '0', outcome: 'unknown' }],
    [0, true, true, NETWORK_TOAST, { fatal: true, type: 'network', status: '-1', outcome: 'unsent' }],
    [404, false, true, DEFAULT_TOAST, { fatal: true, type: 'notFound', outcome: 'refused' }],
    [403, false, false, DEFAULT_TOAST, { fatal: false, type: 'unknown', outcome: 'refused' }],
    [500, false, false, ['Server internal error.'], { fatal: false, type: 'server', outcome: 'unknown' }],
    [410, false, false, [], { fatal: false, type: 'upgrade', outcome: 'refused' }],
    [503, false, false, DEFAULT_TOAST, { fatal: false, type: 'unknown', outcome: 'unknown' }],
  ])(
    'emits an error and shows a toast for status %i (offline: %s), and repeats only reads',
    async (status, offline, isRepeated, toast, error) => {
      vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!offline);
      const read = sendRequest(false);
      failRequest(nextRequest(), status);
      if (isRepeated) {
        vi.advanceTimersByTime(999);
        server.expectNone(() => true);
        vi.advanceTimersByTime(1);
        failRequest(nextRequest(), status);
      }
      expect(read.error).toMatchObject(error);

      const change = sendRequest(true);
      failRequest(nextRequest(), status);
      expect(change.error).toMatchObject(error);
      await vi.advanceTimersByTimeAsync(5000);
      expect(toasts).toEqual([...toast, ...toast]);
      if (status === 410) expect(navigateRoot).toHaveBeenCalledWith('/system-upgrade-tabs/home');
    },
  );

  it.each([
    [0, true],
    [504, false],
  ])('may have made a change that began offline (status %i, online again: %s)', (status, isOnlineAgain) => {
    const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    const change = sendRequest(true);
    online.mockReturnValue(isOnlineAgain);
    failRequest(nextRequest(), status);
    expect(change.error).toMatchObject({ outcome: 'unknown' });
  });

  it.each([
    [20_000, readEndpoint`cart/getCartInfo`],
    [90_000, slow(readEndpoint`cart/getCartInfo`)],
  ])('repeats a read after %i ms without a response', (timeoutMs, endpoint) => {
    const onResponse = vi.fn();
    http.get(endpoint).subscribe(onResponse);
    const first = nextRequest();
    vi.advanceTimersByTime(timeoutMs - 1);
    expect(first.cancelled).toBe(false);
    vi.advanceTimersByTime(1);
    expect(first.cancelled).toBe(true);
    vi.advanceTimersByTime(1000);
    nextRequest().flush({ done: true });
    expect([onResponse.mock.lastCall, toasts]).toEqual([[{ done: true }], []]);
  });
});

it.each([
  [null, null],
  [
    { rate: null, days: 0, name: '', boxes: [null, { at: null }], by: { '1': null } },
    { days: 0, name: '', boxes: [null, {}], by: {} },
  ],
  // fields in which null has a meaning
  [
    { cond: { type: 0, sort: null, isSelected: null }, fee: { sure: null } },
    { cond: { type: 0, sort: null, isSelected: null }, fee: { sure: null } },
  ],
])('removes fields that are null, but keeps empty responses and items of lists: %j', (sent, received) => {
  const onResponse = vi.fn();
  http.get(readEndpoint`order/detail`).subscribe(onResponse);
  nextRequest().flush(sent);
  expect(onResponse.mock.calls).toStrictEqual([[received]]);
});

it.each([
  [null, []],
  [[7], [7]],
])('emits the default of the endpoint for an empty response: %j', (sent, received) => {
  const onResponse = vi.fn();
  http.get(withDefault(readEndpoint`customer/customerAddressBook`, [])).subscribe(onResponse);
  nextRequest().flush(sent);
  expect(onResponse.mock.calls).toStrictEqual([[received]]);
});

it('shows no toast when the caller has handled the error', async () => {
  http.get(writeEndpoint`cart/addToCart`).subscribe({ error: (error: HttpError) => (error.isHandled = true) });
  failRequest(nextRequest(), 500);
  await vi.advanceTimersByTimeAsync(10);
  expect(toasts).toEqual([]);
});

it('shows no toast for an endpoint without error toasts', async () => {
  http.post(withoutErrorToast(writeEndpoint`index/jslogs`)).subscribe({ error: () => undefined });
  failRequest(nextRequest(), 500);
  await vi.advanceTimersByTimeAsync(10);
  expect(toasts).toEqual([]);
});

it('sends the headers of the session, and leaves out parameters without a value', () => {
  ClientInfo.instance.lang = 'de';
  const params = { customerId: undefined, currencyId: 1, isSelected: false, name: '', ids: [3, 8] };
  http.post(readEndpoint`product/list/${'a/b'}/${null}`, undefined, params).subscribe();
  const { request } = nextRequest();
  expect(request.urlWithParams).toMatch(/\/product\/list\/a%2Fb\/null\?currencyId=1&isSelected=false&name=&ids=3,8$/);
  expect(request.body).toEqual({});
  expect(request.withCredentials).toBe(true);
  expect(request.headers.get('zv-lang')).toBe('de');
  expect(request.headers.get('loginInfo')).toBe('false');
  http.get(readEndpoint`validateCode`).subscribe();
  expect(nextRequest().request.responseType).toBe('text');
});

it('restarts pending reads, but not pending changes', () => {
  const read = sendRequest(false);
  const old = nextRequest();
  restartPendingReads();
  expect(old.cancelled).toBe(true);
  nextRequest().flush({ hasWish: true });
  restartPendingReads();
  expect(read.response).toEqual({ hasWish: true });

  sendRequest(true);
  restartPendingReads();
  nextRequest().flush({});
});
