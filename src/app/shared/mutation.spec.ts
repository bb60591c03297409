import { TestBed } from '@angular/core/testing';
import { of, Subject, switchMap, throwError, timer } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Customer } from '../core/records/session';
import { ResponseState } from '../core/response-state';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { queueNavigation } from '../core/util/navigation-queue';
import { ifServerConfirms, Mutation, UNKNOWN_OUTCOME, wasNotRefused } from './mutation';

it.each([
  ['an empty response', null, true],
  ['no state', {}, true],
  ['the state 0', { state: 0 }, true],
  ['the state of success', { state: ResponseState.Success }, true],
  ['an unknown state', { state: 4711 }, true],
  ['the state of a refusal', { state: ResponseState.SystemError }, false],
])('wasNotRefused() accepts every response except known refusals: %s', (_what, response, isAccepted) => {
  expect(wasNotRefused(response)).toBe(isAccepted);
});

it('wasNotRefused() accepts the state 0 even if that is an error for other endpoints', () => {
  const { SystemError } = ResponseState;
  ResponseState.SystemError = 0;
  const isAccepted = wasNotRefused({ state: 0 });
  ResponseState.SystemError = SystemError;
  expect(isAccepted).toBe(true);
});

const httpError = (outcome: HttpError['outcome']) => ({ outcome }) as HttpError;
const serverError = { outcome: 'unknown', type: 'server', message: 'Server internal error' } as HttpError;

it.each([
  ['success', { state: ResponseState.Success }, ['done']],
  ['refusal', { state: ResponseState.SystemError }, ['System error!']],
  ['empty response', null, ['unknown', UNKNOWN_OUTCOME]],
  ['lost response', httpError('unknown'), ['unknown', UNKNOWN_OUTCOME]],
  ['server error', serverError, ['unknown', `Server internal error.\n${UNKNOWN_OUTCOME}`]],
  // HttpService shows the message for these errors
  ['offline', httpError('unsent'), ['not applied']],
  ['forbidden', httpError('refused'), ['not applied']],
])('a mutation handles each outcome by a callback, a message or both: %s', (_what, response, expected) => {
  const events: string[] = [];
  const toasts = { show: async (message: string) => void events.push(message) };
  TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: toasts }] });
  const mutation = TestBed.runInInjectionContext(() => new Mutation());
  const options = {
    onSuccess: () => events.push('done'),
    onUnknownOutcome: () => void events.push('unknown'),
    onNotApplied: () => events.push('not applied'),
  };
  const request = new Subject<unknown>();
  mutation.run(request, options);
  expect(mutation.isPending).toBe(true);
  mutation.run(request, options);
  if (response && 'outcome' in response) request.error(response);
  else request.next(response);
  request.complete();
  expect([events, mutation.isPending]).toEqual([expected, false]);
});

it.each([
  ['the change is confirmed at once', [7], ['done 7'], 1],
  ['the change is confirmed by the second check', [false, 7], ['done 7'], 2],
  ['both checks fail', [undefined, undefined], [UNKNOWN_OUTCOME], 2],
])(
  'a mutation checks the outcome after a lost response before it shows a message: %s',
  (_what, found, expected, checks) => {
    vi.useFakeTimers();
    const events: string[] = [];
    const toasts = { show: async (message: string) => void events.push(message) };
    TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: toasts }] });
    const mutation = TestBed.runInInjectionContext(() => new Mutation());
    const lost = httpError('unknown');
    const results = [...found];
    const check = timer(100).pipe(
      switchMap(() => {
        const result = results.shift();
        return result === undefined ? throwError(() => httpError('unknown')) : of(result);
      }),
    );
    const onSuccess = (found?: unknown) => events.push(`done ${found}`);
    mutation.run(
      throwError(() => lost),
      { onSuccess, onUnknownOutcome: () => ifServerConfirms(check, onSuccess) },
    );
    expect([events, lost.isHandled, mutation.isPending]).toEqual([[], true, true]);
    vi.runAllTimers();
    expect([events, found.length - results.length, mutation.isPending]).toEqual([expected, checks, false]);
  },
);

it('a mutation reports an exception while it reads the response, and says that the outcome is unknown', () => {
  vi.useFakeTimers();
  const show = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: { show } }] });
  const mutation = TestBed.runInInjectionContext(() => new Mutation());
  const isSuccess = ({ items }: { items?: unknown[] }) => items!.length > 0;
  mutation.run(of({}), { isSuccess, onSuccess: () => undefined, onUnknownOutcome: () => undefined });
  expect(() => vi.runAllTimers()).toThrow(TypeError);
  expect(show.mock.calls).toEqual([[UNKNOWN_OUTCOME]]);
});

it('a refused mutation counts as a success if an earlier try with a lost response has made the change', () => {
  vi.useFakeTimers();
  const events: string[] = [];
  const toasts = { show: async (message: string) => void events.push(message) };
  TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: toasts }] });
  const mutation = TestBed.runInInjectionContext(() => new Mutation());
  const refused = of({ state: ResponseState.SystemError });
  const onSuccess = () => events.push('done');
  const lost = throwError(() => httpError('unknown'));
  for (const [request, check] of [
    [lost, lost],
    [refused, of(true)],
    // the outcome of the last change is known now, so the refusal needs no check
    [refused, of(true)],
    [lost, lost],
    [refused, of(false)],
  ] as const) {
    mutation.run<unknown>(request, { onSuccess, onUnknownOutcome: () => ifServerConfirms<boolean>(check, onSuccess) });
    vi.runAllTimers();
  }
  expect(events).toEqual([UNKNOWN_OUTCOME, 'done', 'System error!', UNKNOWN_OUTCOME, 'System error!']);
});

it.each([
  ['calls onSuccess for the same customer', 7, 7, 1],
  ['calls onSuccess for a visitor who has signed in meanwhile', undefined, 7, 1],
  ['calls onSuccess after a sign-out', 7, undefined, 1],
  ['ignores the response if another customer has signed in', 7, 8, 0],
])('a mutation %s', (_what, before, now, calls) => {
  const info = ClientInfo.instance;
  const signIn = (id?: number) => (info.customer = id === undefined ? undefined : ({ id } as Customer));
  const mutation = TestBed.runInInjectionContext(() => new Mutation());
  const response = new Subject<unknown>();
  const onSuccess = vi.fn();
  signIn(before);
  mutation.run(response, { onSuccess, onUnknownOutcome: () => undefined });
  signIn(now);
  response.next({ state: ResponseState.Success });
  expect(onSuccess).toHaveBeenCalledTimes(calls);
});

it.each([
  ['is shown', () => Promise.resolve()],
  ['could not be loaded', () => Promise.reject(new Error())],
])('a mutation is pending until the screen that it opens %s', async (_how, screen) => {
  const mutation = TestBed.runInInjectionContext(() => new Mutation());
  const open = vi.fn(() => void queueNavigation<void>(screen).catch(() => undefined));
  const buy = () =>
    mutation.run(of({ state: ResponseState.Success }), { onSuccess: open, onUnknownOutcome: () => undefined });
  buy();
  buy();
  expect([mutation.isPending, open.mock.calls.length]).toEqual([true, 1]);
  await vi.waitFor(() => expect(mutation.isPending).toBe(false));
});
