import { TestBed } from '@angular/core/testing';
import { config, of, Subject, throwError } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Customer } from '../core/records/session';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { RecordLoader } from './record-loader';
import { LoadReason } from './stale-data-policy';

it('shows the newest answer, and why there is none', () => {
  const asked: Subject<string | null>[] = [];
  const request = () => {
    asked.push(new Subject());
    return asked.at(-1)!;
  };
  const record = TestBed.runInInjectionContext(() => new RecordLoader<string>(request));
  record.load('replace');
  record.load('replace');
  asked[0].next('old');
  expect([record.value, record.loading]).toEqual([undefined, true]);
  asked[1].next('new');
  expect([record.value, record.loading]).toEqual(['new', false]);

  record.load('replace');
  asked[2].next(null);
  expect([record.value, !!record.error]).toEqual([undefined, true]);
  record.load('replace');
  expect(record.error).toBeUndefined();
});

describe('what stands there when it was asked for in vain', () => {
  const show = vi.fn();
  let record: RecordLoader<string>;
  let failure: HttpError;
  let fails: boolean;
  let hours = 0;

  beforeEach(() => {
    // of what was said before this nobody remembers
    vi.useFakeTimers({ now: Date.now() + ++hours * 3_600_000 });
    show.mockClear();
    TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: { show } }] });
    fails = false;
    failure = {} as HttpError;
    const request = () => (fails ? throwError(() => failure) : of('known'));
    record = TestBed.runInInjectionContext(() => new RecordLoader<string>(request));
    record.load('replace');
    fails = true;
  });

  it.each<[LoadReason[], string | undefined, boolean, number]>([
    [['refresh'], 'known', false, 0],
    [['pull-to-refresh'], 'known', false, 1],
    [['invalidated'], 'known', true, 0],
    [['session-changed'], undefined, true, 0],
    [['replace'], undefined, true, 0],
    // a change is not forgotten because the page was seen once more
    [['invalidated', 'refresh'], 'known', true, 0],
    [['pull-to-refresh', 'pull-to-refresh'], 'known', false, 1],
  ])('%s', (reasons, value, hasFailed, messages) => {
    for (const why of reasons) record.load(why);
    expect([record.value, !!record.error, show.mock.calls.length]).toEqual([value, hasFailed, messages]);
    expect([record.loading, failure.isHandled]).toEqual([false, true]);
  });

  it('goes at once when another customer or currency has come, also after a late answer for the one before', () => {
    const session = ClientInfo.instance;
    const [mara, tom] = [{ id: 7 }, { id: 8 }] as Customer[];
    const answers: Subject<string>[] = [];
    const ask = () => answers[answers.push(new Subject()) - 1];
    record = TestBed.runInInjectionContext(() => new RecordLoader<string>(ask));
    session.customer = mara;
    record.load('replace');
    session.customer = tom;
    answers[0].next('of Mara');
    record.load('refresh');
    expect(record.value).toBeUndefined();
    answers[1].next('of Tom');
    session.currency = { ...session.currency, id: 2 };
    record.load('session-changed');
    expect(record.value).toBeUndefined();
    Object.assign(session, { customer: undefined, currency: session.defaultCurrency });
  });

  it('is asked for once the phone has a line, or has had its time to find one', () => {
    const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    fails = false;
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

it('counts an answer that makes no sense as none, and does not hide that', async () => {
  const thrown = vi.fn();
  config.onUnhandledError = thrown;
  const answers = [{ price: { now: 5 } }, { state: 500 } as never];
  const ask = () => of(answers.shift());
  const record = TestBed.runInInjectionContext(() => new RecordLoader(ask, ({ price }) => price.now));
  record.load('replace');
  record.load('invalidated');
  expect([record.value, !!record.error]).toEqual([{ price: { now: 5 } }, true]);
  await vi.waitFor(() => expect(thrown).toHaveBeenCalledWith(expect.any(TypeError)));
  config.onUnhandledError = null;
});
