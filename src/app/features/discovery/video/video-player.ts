import { AppConfig } from '../../../core/app-config';
import { platformName } from '../../../platform/device';
import { parseUrl } from '../../../platform/parse-url';

/**
 * Returns the URL of a page that plays the video, or undefined if `videoUrl` is invalid. On iOS, that page is on the shop's
 * server.
 */
export function videoEmbedUrl(videoUrl: string | undefined, platform = platformName()): string | undefined {
  const url = parseUrl(videoUrl ?? '');
  const id = url?.pathname.split('/').at(-1);
  if (!url || !id) return undefined;
  if (platform === 'ios') return `${AppConfig.serverUrl}static/www/ytb.html?v=${id}`;
  url.search += `${url.search ? '&' : '?'}autoplay=1&rel=0`;
  return url.href;
}
