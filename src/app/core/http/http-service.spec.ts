import { HTTP_INTERCEPTORS, provideHttpClient, withInterceptorsFromDi } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { ClientInfo } from '../client-info';
import { changing, quietly, reading } from './endpoint';
import { HttpError } from './http-error';
import { HttpService } from './http-service';
import { RequestInterceptor } from './request-interceptor';

const toasts: string[] = [];
const navigateRoot = vi.fn();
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
    [0, false, true, [], { fatal: true, type: 'notFound', status: '0', message: 'Failed after retries' }],
    [0, true, true, ['Please check the network.'], { fatal: true, type: 'network', status: '-1' }],
    [404, false, true, [], { fatal: true, type: 'notFound', message: 'Not Found after retries' }],
    [500, false, false, ['Server internal error.'], { fatal: false, type: 'server', status: '500' }],
    [410, false, false, [], { fatal: false, type: 'upgrade', message: 'System upgrade' }],
    [503, false, false, [], { fatal: false, type: 'unknown', status: '503', message: 'Unknown error' }],
  ])('with status %i (offline: %s)', (status, offline, again, toast, error) => {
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
    vi.advanceTimersByTime(5000);
    expect(toasts).toEqual([...toast, ...toast]);
    if (status === 410) expect(navigateRoot).toHaveBeenCalledWith('/system-upgrade-tabs/home');
  });

  it('that ran out of time is told apart, and its repetition may succeed', () => {
    const read = outcome(false);
    const first = next();
    vi.advanceTimersByTime(20_000);
    expect(first.cancelled).toBe(true);
    expect(toasts).toEqual(['Network connection timeout.']);
    vi.advanceTimersByTime(1000);
    next().flush({ done: true });
    expect(read.answer).toEqual({ done: true });
  });
});

it('a quiet request fails without a toast', () => {
  http.post(quietly(changing`index/jslogs`)).subscribe({ error: () => undefined });
  fail(next(), 500);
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
