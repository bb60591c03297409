import { TestBed } from '@angular/core/testing';
import { config, of, Subject, throwError } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Customer } from '../core/records/session';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { RecordLoader } from './record-loader';
import { LoadReason } from './stale-data-policy';

it('RecordLoader keeps only the newest response, and the error if that is empty', () => {
  const requests: Subject<string | null>[] = [];
  const request = () => {
    requests.push(new Subject());
    return requests.at(-1)!;
  };
  const record = TestBed.runInInjectionContext(() => new RecordLoader<string>(request));
  record.load('first-load');
  record.load('first-load');
  requests[0].next('old');
  expect([record.value, record.loading]).toEqual([undefined, true]);
  requests[1].next('new');
  expect([record.value, record.loading]).toEqual(['new', false]);

  record.load('first-load');
  requests[2].next(null);
  expect([record.value, !!record.error]).toEqual([undefined, true]);
  record.load('first-load');
  expect(record.error).toBeUndefined();
});

describe('RecordLoader, when a reload fails', () => {
  const show = vi.fn();
  let record: RecordLoader<string>;
  let error: HttpError;
  let isFailing: boolean;
  let hours = 0;

  beforeEach(() => {
    // a later time, since only one error toast is shown for several seconds
    vi.useFakeTimers({ now: Date.now() + ++hours * 3_600_000 });
    show.mockClear();
    TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: { show } }] });
    isFailing = false;
    error = {} as HttpError;
    const request = () => (isFailing ? throwError(() => error) : of('known'));
    record = TestBed.runInInjectionContext(() => new RecordLoader<string>(request));
    record.load('first-load');
    isFailing = true;
  });

  it.each<[LoadReason[], string | undefined, boolean, number]>([
    [['refresh'], 'known', false, 0],
    [['pull-to-refresh'], 'known', false, 1],
    [['invalidated'], 'known', true, 0],
    [['session-changed'], undefined, true, 0],
    [['first-load'], undefined, true, 0],
    // the second reload fails, too, so the changed value is still outdated
    [['invalidated', 'refresh'], 'known', true, 0],
    [['pull-to-refresh', 'pull-to-refresh'], 'known', false, 1],
  ])('keeps or removes its value, depending on the reason: %s', (reasons, value, hasFailed, messages) => {
    for (const reason of reasons) record.load(reason);
    expect([record.value, !!record.error, show.mock.calls.length]).toEqual([value, hasFailed, messages]);
    expect([record.loading, error.isHandled]).toEqual([false, true]);
  });

  it('removes the value at once for another customer or currency, also if its response arrived after the change', () => {
    const session = ClientInfo.instance;
    const [mara, tom] = [{ id: 7 }, { id: 8 }] as Customer[];
    const responses: Subject<string>[] = [];
    const request = () => responses[responses.push(new Subject()) - 1];
    record = TestBed.runInInjectionContext(() => new RecordLoader<string>(request));
    session.customer = mara;
    record.load('first-load');
    session.customer = tom;
    responses[0].next('of Mara');
    record.load('refresh');
    expect(record.value).toBeUndefined();
    responses[1].next('of Tom');
    session.currency = { ...session.currency, id: 2 };
    record.load('session-changed');
    expect(record.value).toBeUndefined();
    Object.assign(session, { customer: undefined, currency: session.defaultCurrency });
  });

  it('waits for the network before it sends a request, but not longer than 3 seconds', () => {
    const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    isFailing = false;
    record.load('refresh');
    expect(record.loading).toBe(true);
    window.dispatchEvent(new Event('online'));
    expect(record.loading).toBe(false);
    record.load('refresh');
    vi.advanceTimersByTime(3000);
    expect(record.loading).toBe(false);
    online.mockRestore();
  });
});

it('RecordLoader treats an unreadable response as empty, and still reports the exception', async () => {
  const onUnhandledError = vi.fn();
  config.onUnhandledError = onUnhandledError;
  const responses = [{ price: { now: 5 } }, { state: 500 } as never];
  const request = () => of(responses.shift());
  const record = TestBed.runInInjectionContext(() => new RecordLoader(request, ({ price }) => price.now));
  record.load('first-load');
  record.load('invalidated');
  expect([record.value, !!record.error]).toEqual([{ price: { now: 5 } }, true]);
  await vi.waitFor(() => expect(onUnhandledError).toHaveBeenCalledWith(expect.any(TypeError)));
  config.onUnhandledError = null;
});
