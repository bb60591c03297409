import { AppConfig } from '../../core/app-config';
import { trustedVideoUrl } from './trusted-video-url';

it.each([
  ['https://video.test/embed/a7', 'https://video.test/embed/a7'],
  ['http://video.test/embed/a7', 'https://video.test/embed/a7'],
  [`${location.origin}/film/a7`, undefined],
  ['javascript:alert(1)', undefined],
  ['data:text/html,hello', undefined],
  ['embed/a7', undefined],
])('trustedVideoUrl(%s) is %s', (url, expected) => {
  const { serverUrl } = AppConfig;
  AppConfig.serverUrl = 'https://app.zorvani.test/';
  expect(trustedVideoUrl(url)).toBe(expected);
  AppConfig.serverUrl = serverUrl;
});
