import { defaultIfEmpty, filter, map, Observable, take } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { isWebSiteHost } from '../../../core/settings';
import { openAndWatchPage } from '../../../platform/hosted-page';

/**
 * Opens a page of the server in a window until it loads a URL whose path contains one of `endPaths`. Emits that URL, or
 * undefined if the customer has closed the window.
 */
export function openHostedPage(url: string, endPaths: string[]): Observable<URL | undefined> {
  return openAndWatchPage(url).pipe(
    map((url) => new URL(url)),
    filter((url) => isEndUrl(url, endPaths)),
    take(1),
    defaultIfEmpty(undefined),
  );
}

/**
 * Also checks the host, since a page of another site may have the same path. The last page may be on the shop's web site
 * instead of the server.
 */
const isEndUrl = ({ host, hostname, pathname }: URL, endPaths: string[]) =>
  (host === new URL(AppConfig.serverUrl).host || isWebSiteHost(hostname)) &&
  endPaths.some((end) => pathname.includes(end));
