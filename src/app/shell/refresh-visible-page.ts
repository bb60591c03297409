import { whenNavigated } from '../core/util/navigation-queue';
import { onAppStateChange } from '../platform/app-events';
import { onLateReconnect } from '../platform/network';

/** After a shorter absence, the page is not refreshed. */
const MIN_ABSENCE_MS = 60_000;

/** Makes the visible page reload its data, as if the page above it had closed. */
export function refreshVisiblePage(): void {
  const page = [...document.querySelectorAll('#main > .ion-page:not(.ion-page-hidden)')].at(-1);
  for (const event of ['ionViewWillEnter', 'ionViewDidEnter']) page?.dispatchEvent(new CustomEvent(event));
}

/**
 * From now on, refreshes the visible page when the app returns after more than a minute, or the network after a request has
 * waited for it in vain. Not during a session change.
 */
export function refreshAfterAbsence(isSessionChanging: () => boolean): void {
  // after a session change, all pages reload anyway
  const refreshAfterNavigation = () => void whenNavigated().then(() => isSessionChanging() || refreshVisiblePage());
  let leftAt: number | undefined;
  void onAppStateChange((isActive) => {
    if (!isActive) return void (leftAt ??= Date.now());
    // the customer may have ordered or paid on the web site
    if (leftAt && Date.now() > leftAt + MIN_ABSENCE_MS) refreshAfterNavigation();
    leftAt = undefined;
  });
  onLateReconnect(refreshAfterNavigation);
}
