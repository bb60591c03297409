import type { LoadingController } from '@ionic/angular/loading-controller';
import { lastValueFrom, NEVER, of, throwError } from 'rxjs';
import { withLoadingIndicator } from './with-loading-indicator';

it.each([
  ['an answer before the indicator is there', of(1)],
  ['a failure', throwError(() => new Error('no network'))],
])('%s: the indicator shows and goes, then the caller hears', async (_, request) => {
  const done: string[] = [];
  const indicator = {
    present: async () => void done.push('shown'),
    dismiss: async () => void done.push('gone'),
  };
  const indicators = { create: async () => indicator } as unknown as LoadingController;
  await lastValueFrom(withLoadingIndicator(indicators, request))
    .catch(() => undefined)
    .then(() => done.push('heard'));
  expect([...new Set(done)]).toEqual(['shown', 'gone', 'heard']);
});

it('the indicator goes with a caller who left', async () => {
  const dismiss = vi.fn(async () => true);
  const indicators = { create: async () => ({ present: async () => undefined, dismiss }) };
  withLoadingIndicator(indicators as unknown as LoadingController, NEVER)
    .subscribe()
    .unsubscribe();
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalled());
});
