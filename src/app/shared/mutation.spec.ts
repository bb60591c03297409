import { TestBed } from '@angular/core/testing';
import { of, Subject, switchMap, throwError, timer } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Customer } from '../core/records/session';
import { ResponseState } from '../core/response-state';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { queueNavigation } from '../core/util/navigation-queue';
import { ifConfirmed, Mutation, UNKNOWN_OUTCOME, wasNotRefused } from './mutation';

it.each([
  ['an empty answer', null, true],
  ['no state', {}, true],
  ['0', { state: 0 }, true],
  ['the state of success', { state: ResponseState.Success }, true],
  ['a number that nobody knows', { state: 4711 }, true],
  ['a state that stands for a refusal', { state: ResponseState.SystemError }, false],
])('where any answer counts, only a refusal refuses: %s', (_what, answer, isDone) => {
  expect(wasNotRefused(answer)).toBe(isDone);
});

const failure = (outcome: HttpError['outcome']) => ({ outcome }) as HttpError;
const serverFault = { outcome: 'unknown', type: 'server', message: 'Server internal error' } as HttpError;

it.each([
  ['done', { state: ResponseState.Success }, ['done']],
  ['refused', { state: ResponseState.SystemError }, ['System error!']],
  ['an empty answer', null, ['unknown', UNKNOWN_OUTCOME]],
  ['a lost answer', failure('unknown'), ['unknown', UNKNOWN_OUTCOME]],
  ['a fault of the server', serverFault, ['unknown', `Server internal error.\n${UNKNOWN_OUTCOME}`]],
  // of these the customer hears where the request failed
  ['offline', failure('unsent'), ['failed']],
  ['forbidden', failure('refused'), ['failed']],
])('a change ends once, and never in silence: %s', (_what, answer, ends) => {
  const heard: string[] = [];
  const toasts = { show: async (message: string) => void heard.push(message) };
  TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: toasts }] });
  const change = TestBed.runInInjectionContext(() => new Mutation());
  const handlers = {
    onSuccess: () => heard.push('done'),
    onUnknownOutcome: () => void heard.push('unknown'),
    onNotApplied: () => heard.push('failed'),
  };
  const request = new Subject<unknown>();
  change.run(request, handlers);
  expect(change.isPending).toBe(true);
  change.run(request, handlers);
  if (answer && 'outcome' in answer) request.error(answer);
  else request.next(answer);
  request.complete();
  expect([heard, change.isPending]).toEqual([ends, false]);
});

it.each([
  ['the shop has it', [7], ['done 7'], 1],
  ['the shop has it a moment later', [false, 7], ['done 7'], 2],
  ['nobody can tell', [undefined, undefined], [UNKNOWN_OUTCOME], 2],
])('after a lost answer the shop is asked before the customer hears anything: %s', (_what, holds, ends, asked) => {
  vi.useFakeTimers();
  const heard: string[] = [];
  const toasts = { show: async (message: string) => void heard.push(message) };
  TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: toasts }] });
  const change = TestBed.runInInjectionContext(() => new Mutation());
  const lost = failure('unknown');
  const answers = [...holds];
  const question = timer(100).pipe(
    switchMap(() => {
      const answer = answers.shift();
      return answer === undefined ? throwError(() => failure('unknown')) : of(answer);
    }),
  );
  const done = (found?: unknown) => heard.push(`done ${found}`);
  change.run(
    throwError(() => lost),
    { onSuccess: done, onUnknownOutcome: () => ifConfirmed(question, done) },
  );
  expect([heard, lost.isHandled, change.isPending]).toEqual([[], true, true]);
  vi.runAllTimers();
  expect([heard, holds.length - answers.length, change.isPending]).toEqual([ends, asked, false]);
});

it('what the shop refuses to do once more, since it was done, counts as done', () => {
  vi.useFakeTimers();
  const heard: string[] = [];
  const toasts = { show: async (message: string) => void heard.push(message) };
  TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: toasts }] });
  const change = TestBed.runInInjectionContext(() => new Mutation());
  const refused = of({ state: ResponseState.SystemError });
  const done = () => heard.push('done');
  const lost = throwError(() => failure('unknown'));
  for (const [request, question] of [
    [lost, lost],
    [refused, of(true)],
    // another one, of which there is no doubt
    [refused, of(true)],
    [lost, lost],
    [refused, of(false)],
  ] as const) {
    change.run<unknown>(request, { onSuccess: done, onUnknownOutcome: () => ifConfirmed<boolean>(question, done) });
    vi.runAllTimers();
  }
  expect(heard).toEqual([UNKNOWN_OUTCOME, 'done', 'System error!', UNKNOWN_OUTCOME, 'System error!']);
});

it.each([
  ['the customer who asked', 7, 7, 1],
  ['who has signed in meanwhile', undefined, 7, 1],
  ['who has just been signed out', 7, undefined, 1],
  ['nobody else', 7, 8, 0],
])('the end of a change is for %s', (_whom, before, now, times) => {
  const info = ClientInfo.instance;
  const hold = (id?: number) => (info.customer = id === undefined ? undefined : ({ id } as Customer));
  const change = TestBed.runInInjectionContext(() => new Mutation());
  const answer = new Subject<unknown>();
  const done = vi.fn();
  hold(before);
  change.run(answer, { onSuccess: done, onUnknownOutcome: () => undefined });
  hold(now);
  answer.next({ state: ResponseState.Success });
  expect(done).toHaveBeenCalledTimes(times);
});

it.each([
  ['is there', () => Promise.resolve()],
  ['could not be loaded', () => Promise.reject(new Error())],
])('a change goes on until the page that it leads to %s', async (_how, page) => {
  const change = TestBed.runInInjectionContext(() => new Mutation());
  const open = vi.fn(() => void queueNavigation<void>(page).catch(() => undefined));
  const buy = () =>
    change.run(of({ state: ResponseState.Success }), { onSuccess: open, onUnknownOutcome: () => undefined });
  buy();
  buy();
  expect([change.isPending, open.mock.calls.length]).toEqual([true, 1]);
  await vi.waitFor(() => expect(change.isPending).toBe(false));
});
