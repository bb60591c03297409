import { Capacitor } from '@capacitor/core';
import { getUpdateUrl } from './open-update';

const site = 'https://www.zorvani.test';

test.each([
  ['ios', '', 'itms-apps://apps.example.com/app/1', 'itms-apps://apps.example.com/app/1'],
  ['ios', '', 'itms-appss://apps.example.com/app/1', 'itms-appss://apps.example.com/app/1'],
  ['android', '', 'market://details?id=test.zorvani', 'market://details?id=test.zorvani'],
  ['android', '', 'https://shop.example.com/app', 'https://shop.example.com/app'],
  ['android', '', 'http://shop.example.com/app', 'https://shop.example.com/app'],
  ['android', '', 'javascript:alert(1)', site],
  ['ios', '', undefined, site],
  ['android', 'HUAWEI', 'market://details?id=test.zorvani', `${site}/theme/hw/app.html?clear=all#DownloadAppWrap`],
])('finds the update for %s %s with the link %s', (platform, maker, link, address) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 (Linux; ${maker})`);
  expect(getUpdateUrl(link)).toBe(address);
});
