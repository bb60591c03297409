import { Capacitor } from '@capacitor/core';
import { push } from './push';

it('asks for nothing and says nothing where the app comes without push messages', async () => {
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(false);
  const [onToken, onFailure, onTap] = [vi.fn(), vi.fn(), vi.fn()];
  await push.listen({ onToken, onError: onFailure, onTap });
  expect(await push.requestPermission()).toBe(false);
});
