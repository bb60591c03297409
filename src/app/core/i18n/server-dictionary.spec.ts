import { defer, of, throwError } from 'rxjs';
import type { HttpService } from '../http/http-service';
import { ClientInfo } from '../session/client-info';
import { builtInDictionaries } from './built-in-dictionaries';
import { loadLanguageDictionary } from './server-dictionary';
import { translate } from './translate';

it('retries to load the dictionary until the server responds', () => {
  vi.useFakeTimers();
  const { instance: info } = ClientInfo;
  info.lang = 'de';
  info.langMap = { ...builtInDictionaries };
  let isDown = true;
  const onRequest = vi.fn();
  const respond = () => (
    onRequest(),
    isDown ? throwError(() => ({ outcome: 'unknown' })) : of({ Checkout: 'Zur Kasse' })
  );
  loadLanguageDictionary({ get: () => defer(respond) } as unknown as HttpService);
  vi.advanceTimersByTime(60_000);
  expect(translate('Checkout')).toBe('Checkout');
  isDown = false;
  vi.advanceTimersByTime(60_000);
  expect(translate('Checkout')).toBe('Zur Kasse');
});
