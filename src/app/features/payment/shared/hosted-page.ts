import { defaultIfEmpty, filter, map, Observable, take } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { openAndWatchPage } from '../../../platform/hosted-page';

/**
 * Opens a page of the shop's server and waits until it has come to one of its ends: answers that address, or nothing when
 * the customer closed the window. Then the window is closed.
 */
export function openHostedPage(address: string, ends: string[]): Observable<URL | undefined> {
  return openAndWatchPage(address).pipe(
    map((loaded) => new URL(loaded)),
    filter((loaded) => isEnd(loaded, ends)),
    take(1),
    defaultIfEmpty(undefined),
  );
}

/** Another site may have such a path, or such words in its address. */
const isEnd = ({ host, pathname }: URL, ends: string[]) =>
  host === new URL(AppConfig.serverUrl).host && ends.some((end) => pathname.includes(end));
