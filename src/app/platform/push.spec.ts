import { Capacitor } from '@capacitor/core';
import { push } from './push';

it('does nothing in an app without the plugin for push messages', async () => {
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(false);
  const [onToken, onError, onTap] = [vi.fn(), vi.fn(), vi.fn()];
  await push.listen({ onToken, onError, onTap });
  expect(await push.requestPermission()).toBe(false);
});
