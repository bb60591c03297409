import type { LoadingController } from '@ionic/angular/loading-controller';
import { lastValueFrom, NEVER, of, throwError } from 'rxjs';
import { withLoadingIndicator } from './with-loading-indicator';

it.each([
  ['a response before the indicator is shown', of(1)],
  ['an error', throwError(() => new Error('no network'))],
])('withLoadingIndicator() closes its indicator before it emits %s', async (_, request) => {
  const events: string[] = [];
  const indicator = {
    present: async () => void events.push('shown'),
    dismiss: async () => void events.push('closed'),
  };
  const indicators = { create: async () => indicator } as unknown as LoadingController;
  await lastValueFrom(withLoadingIndicator(indicators, request))
    .catch(() => undefined)
    .then(() => events.push('emitted'));
  expect([...new Set(events)]).toEqual(['shown', 'closed', 'emitted']);
});

it('withLoadingIndicator() closes its indicator when the caller unsubscribes', async () => {
  const dismiss = vi.fn(async () => true);
  const indicators = { create: async () => ({ present: async () => undefined, dismiss }) };
  withLoadingIndicator(indicators as unknown as LoadingController, NEVER)
    .subscribe()
    .unsubscribe();
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalled());
});
