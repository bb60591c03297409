import { ClientInfo } from '../session/client-info';
import { loadAppDictionary } from './app-dictionary';
import { translate } from './translate';

it('loads the dictionary of the app after errors, and prefers texts of the server', async () => {
  vi.useFakeTimers();
  const failures = [Promise.reject(new Error('offline')), Promise.resolve(new Response('', { status: 502 }))];
  const texts = { Menu: 'Menü', Help: 'Hilfe' };
  const fetch = vi.fn(() => failures.shift() ?? Promise.resolve(Response.json(texts)));
  vi.stubGlobal('fetch', fetch);
  const info = ClientInfo.instance;
  info.lang = 'de';
  info.langMap['de'] = { Help: 'Wir helfen' };
  loadAppDictionary();
  expect(translate('Menu')).toBe('Menu');
  await vi.advanceTimersByTimeAsync(60_000);
  expect([translate('Menu'), translate('Help')]).toEqual(['Menü', 'Wir helfen']);
  loadAppDictionary();
  expect(fetch).toHaveBeenCalledTimes(3);
  vi.unstubAllGlobals();
});
