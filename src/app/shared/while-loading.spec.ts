import type { LoadingController } from '@ionic/angular/loading-controller';
import { of, Subject, throwError } from 'rxjs';
import { whileLoading } from './while-loading';

it.each([
  ['an answer before the indicator is there', of(1)],
  ['a failure', throwError(() => new Error('no network'))],
])('%s: the indicator shows and goes', async (_, request) => {
  const done: string[] = [];
  const shown = new Subject<void>();
  const indicator = {
    present: async () => void done.push('shown'),
    dismiss: async () => (done.push('gone'), shown.complete()),
  };
  const indicators = { create: async () => indicator } as unknown as LoadingController;
  whileLoading(indicators, request).subscribe({ error: () => undefined });
  await new Promise<void>((resolve) => shown.subscribe({ complete: resolve }));
  expect(done).toEqual(['shown', 'gone']);
});
