import { AppConfig } from '../../core/app-config';
import { parseUrl } from '../../platform/parse-url';

/**
 * Whether a video page may be embedded. It runs scripts, so it must come over HTTPS (for developers, over the server's
 * protocol), and not from the app's own origin, where the scripts could access the app.
 */
export function isTrustedVideoUrl(url: string): boolean {
  const { protocol = '', origin } = parseUrl(url) ?? {};
  return ['https:', new URL(AppConfig.serverUrl).protocol].includes(protocol) && origin !== location.origin;
}
