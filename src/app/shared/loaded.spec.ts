import { config, of, Subject } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { Loaded } from './loaded';

it('shows the newest answer, and why there is none', () => {
  const asked: Subject<string | null>[] = [];
  const record = new Loaded<string>(() => {
    asked.push(new Subject());
    return asked.at(-1)!;
  });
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
  const record = new Loaded(
    () => of(answers.shift()),
    ({ price }) => price.now,
  );
  record.load();
  record.load(true);
  expect([record.value, !!record.failure]).toEqual([{ price: { now: 5 } }, true]);
  await vi.waitFor(() => expect(thrown).toHaveBeenCalledWith(expect.any(TypeError)));
  config.onUnhandledError = null;
});
