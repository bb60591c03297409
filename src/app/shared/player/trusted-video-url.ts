import { AppConfig } from '../../core/app-config';
import { parseUrl } from '../../platform/parse-url';

/**
 * Returns the URL of a video page with HTTPS, since phones embed no other pages. HTTP only stays if a developer's server uses
 * it. Returns undefined if the page must not be embedded: on the app's own host, its scripts could access the app.
 */
export function trustedVideoUrl(url: string): string | undefined {
  const page = parseUrl(url);
  if (!page || !['https:', 'http:'].includes(page.protocol)) return undefined;
  if (page.protocol === 'http:') page.protocol = new URL(AppConfig.serverUrl).protocol;
  return page.host === location.host ? undefined : page.href;
}
