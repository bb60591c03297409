import { AppConfig } from '../../../core/app-config';
import { platformName } from '../../../platform/device';
import { parseUrl } from '../../../platform/parse-url';

/** Where a video plays. iPhones take it from a page of the shop's server, which knows it by its id. */
export function playerUrl(video: string | undefined, platform = platformName()): string | undefined {
  const player = parseUrl(video ?? '');
  const id = player?.pathname.split('/').at(-1);
  if (!player || !id) return undefined;
  if (platform === 'ios') return `${AppConfig.serverUrl}static/www/ytb.html?v=${id}`;
  player.search += `${player.search ? '&' : '?'}autoplay=1&rel=0`;
  return player.href;
}
