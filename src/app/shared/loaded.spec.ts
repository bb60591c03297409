import { TestBed } from '@angular/core/testing';
import { config, of, Subject } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Loaded } from './loaded';

it('shows the newest answer, and why there is none', () => {
  const asked: Subject<string | null>[] = [];
  const request = () => {
    asked.push(new Subject());
    return asked.at(-1)!;
  };
  const record = TestBed.runInInjectionContext(() => new Loaded<string>(request));
  record.load();
  record.load();
  asked[0].next('old');
  expect([record.value, record.loading]).toEqual([undefined, true]);
  asked[1].next('new');
  expect([record.value, record.loading]).toEqual(['new', false]);

  record.load(true);
  const failure = { fatal: true } as HttpError;
  asked[2].error(failure);
  expect([record.value, record.failure, failure.shown]).toEqual(['new', failure, true]);

  record.load();
  expect(record.failure).toBeUndefined();
  asked[3].next(null);
  expect([record.value, !!record.failure]).toEqual([undefined, true]);
});

it('counts an answer that makes no sense as none, and does not hide that', async () => {
  const thrown = vi.fn();
  config.onUnhandledError = thrown;
  const answers = [{ price: { now: 5 } }, { state: 500 } as never];
  const ask = () => of(answers.shift());
  const record = TestBed.runInInjectionContext(() => new Loaded(ask, ({ price }) => price.now));
  record.load();
  record.load(true);
  expect([record.value, !!record.failure]).toEqual([{ price: { now: 5 } }, true]);
  await vi.waitFor(() => expect(thrown).toHaveBeenCalledWith(expect.any(TypeError)));
  config.onUnhandledError = null;
});
