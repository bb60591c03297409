import { whenNavigated } from '../core/util/navigation-queue';
import { onAppState } from '../platform/app-events';
import { onLateReconnect } from '../platform/network';

/** After a shorter absence, the page keeps its data without a refresh. */
const MIN_ABSENCE_MS = 60_000;

/** Makes the visible page reload its data, by sending it the events that it gets when the page above it has closed. */
export function refreshVisiblePage(): void {
  const page = [...document.querySelectorAll('#main > .ion-page:not(.ion-page-hidden)')].at(-1);
  for (const event of ['ionViewWillEnter', 'ionViewDidEnter']) page?.dispatchEvent(new CustomEvent(event));
}

/**
 * Refreshes the visible page from now on:
 * - when the app returns to the foreground after a while, since the customer may have ordered or paid on the web site.
 * - when the network returns after a request had waited for it in vain.
 *
 * If another page is just being opened, that page is refreshed instead. Does nothing while `isSessionChanging()`, since all
 * pages reload after that.
 */
export function refreshAfterAbsence(isSessionChanging: () => boolean): void {
  const refreshAfterNavigation = () => void whenNavigated().then(() => isSessionChanging() || refreshVisiblePage());
  let leftAt: number | undefined;
  void onAppState((isActive) => {
    if (!isActive) return void (leftAt ??= Date.now());
    if (leftAt && Date.now() > leftAt + MIN_ABSENCE_MS) refreshAfterNavigation();
    leftAt = undefined;
  });
  onLateReconnect(refreshAfterNavigation);
}
