import { AppConfig } from '../../../core/app-config';
import { videoEmbedUrl } from './video-player';

const IOS_PLAYER_URL = `${AppConfig.serverUrl}static/www/ytb.html?v=`;

it.each([
  ['https://video.test/embed/a7', '?autoplay=1&rel=0', 'a7'],
  ['https://video.test/embed/a7?start=3', '&autoplay=1&rel=0', 'a7'],
  ['https://video.test/embed/', undefined, undefined],
  ['embed/a7', undefined, undefined],
])('returns the player URLs of the video %s', (video, params, id) => {
  expect(videoEmbedUrl(video, 'android')).toBe(params && video + params);
  expect(videoEmbedUrl(video, 'ios')).toBe(id && IOS_PLAYER_URL + id);
});

it('plays a video whose URL has no scheme', () => {
  expect(videoEmbedUrl('//video.test/embed/a7', 'android')).toBe('https://video.test/embed/a7?autoplay=1&rel=0');
  expect(videoEmbedUrl('//video.test/embed/a7', 'ios')).toBe(IOS_PLAYER_URL + 'a7');
});
