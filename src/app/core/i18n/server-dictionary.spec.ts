import { defer, of, throwError } from 'rxjs';
import type { HttpService } from '../http/http-service';
import { ClientInfo } from '../session/client-info';
import { builtInDictionaries } from './built-in-dictionaries';
import { loadLanguageDictionary } from './server-dictionary';
import { translate } from './translate';

it('asks for the texts of the language until they come', () => {
  vi.useFakeTimers();
  const { instance } = ClientInfo;
  instance.lang = 'de';
  instance.langMap = { ...builtInDictionaries };
  let isDown = true;
  const asked = vi.fn();
  const answer = () => (asked(), isDown ? throwError(() => ({ outcome: 'unknown' })) : of({ Checkout: 'Zur Kasse' }));
  loadLanguageDictionary({ get: () => defer(answer) } as unknown as HttpService);
  vi.advanceTimersByTime(60_000);
  expect(translate('Checkout')).toBe('Checkout');
  isDown = false;
  vi.advanceTimersByTime(60_000);
  expect(translate('Checkout')).toBe('Zur Kasse');
});
