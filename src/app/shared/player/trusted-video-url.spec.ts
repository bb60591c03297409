import { AppConfig } from '../../core/app-config';
import { isTrustedVideoUrl } from './trusted-video-url';

it.each([
  ['https://video.test/embed/a7', true],
  ['http://video.test/embed/a7', false],
  [`${location.origin}/film/a7`, false],
  ['javascript:alert(1)', false],
  ['data:text/html,hello', false],
  ['embed/a7', false],
])('isTrustedVideoUrl(%s) is %s', (url, expected) => {
  const { serverUrl } = AppConfig;
  AppConfig.serverUrl = 'https://app.zorvani.test/';
  expect(isTrustedVideoUrl(url)).toBe(expected);
  AppConfig.serverUrl = serverUrl;
});
