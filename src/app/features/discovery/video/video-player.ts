import { AppConfig } from '../../../core/app-config';
import { platformName } from '../../../platform/device';
import { parseUrl } from '../../../platform/parse-url';

/**
 * Returns the URL of a page that plays the video, or undefined if `videoUrl` is invalid. On iOS, that page is on the shop's
 * server.
 */
export function videoEmbedUrl(videoUrl: string | undefined, platform = platformName()): string | undefined {
  const player = parseUrl(videoUrl ?? '');
  const id = player?.pathname.split('/').at(-1);
  if (!player || !id) return undefined;
  if (platform === 'ios') return `${AppConfig.serverUrl}static/www/ytb.html?v=${id}`;
  player.search += `${player.search ? '&' : '?'}autoplay=1&rel=0`;
  return player.href;
}
