import { AppConfig } from '../../core/app-config';
import { parseUrl } from '../../platform/parse-url';

/**
 * Whether a video page may be embedded. It needs HTTPS (or HTTP, if a developer's server uses it), and another origin than
 * the app, which its scripts could access otherwise.
 */
export function isTrustedVideoUrl(url: string): boolean {
  const { protocol = '', origin } = parseUrl(url) ?? {};
  return ['https:', new URL(AppConfig.serverUrl).protocol].includes(protocol) && origin !== location.origin;
}
