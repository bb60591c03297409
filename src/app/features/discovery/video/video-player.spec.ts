import { AppConfig } from '../../../core/app-config';
import { playerUrl } from './video-player';

const OF_SHOP = `${AppConfig.serverUrl}static/www/ytb.html?v=`;

it.each([
  ['https://video.test/embed/a7', '?autoplay=1&rel=0', 'a7'],
  ['https://video.test/embed/a7?start=3', '&autoplay=1&rel=0', 'a7'],
  ['https://video.test/embed/', undefined, undefined],
  ['embed/a7', undefined, undefined],
])('%s', (video, orders, id) => {
  expect(playerUrl(video, 'android')).toBe(orders && video + orders);
  expect(playerUrl(video, 'ios')).toBe(id && OF_SHOP + id);
});
