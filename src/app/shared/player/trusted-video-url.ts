import { AppConfig } from '../../core/app-config';
import { parseUrl } from '../../platform/parse-url';

/**
 * A player runs scripts. They come over a line as safe as the shop's own, which is HTTPS but on a developer's machine, and
 * never from where the app itself lives: there they could reach it.
 */
export function isTrustedVideoUrl(url: string): boolean {
  const { protocol = '', origin } = parseUrl(url) ?? {};
  return ['https:', new URL(AppConfig.serverUrl).protocol].includes(protocol) && origin !== location.origin;
}
