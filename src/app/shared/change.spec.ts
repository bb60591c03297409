import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { ResponseState } from '../core/response-state';
import { ToastHelper } from '../core/toast-helper';
import { Change } from './change';

const failure = (outcome: HttpError['outcome']) => ({ outcome }) as HttpError;

it.each([
  ['done', { state: ResponseState.Success }, ['done']],
  ['refused', { state: ResponseState.SystemError }, ['System error!']],
  ['an empty answer', null, ['System error!', 'unclear']],
  // of these the customer hears where the request failed
  ['a lost answer', failure('unclear'), ['unclear']],
  ['offline', failure('unsent'), ['failed']],
  ['forbidden', failure('refused'), ['failed']],
])('a change ends once, and never in silence: %s', (_what, answer, ends) => {
  const heard: string[] = [];
  const toasts = { show: async (message: string) => void heard.push(message) };
  TestBed.configureTestingModule({ providers: [{ provide: ToastHelper, useValue: toasts }] });
  const change = TestBed.runInInjectionContext(() => new Change());
  const handlers = {
    done: () => heard.push('done'),
    unclear: () => heard.push('unclear'),
    failed: () => heard.push('failed'),
  };
  const request = new Subject<unknown>();
  change.run(request, handlers);
  expect(change.busy).toBe(true);
  change.run(request, handlers);
  if (answer && 'outcome' in answer) request.error(answer);
  else request.next(answer);
  request.complete();
  expect([heard, change.busy]).toEqual([ends, false]);
});
