import { whenNavigated } from '../core/util/navigation-queue';
import { onAppState } from '../platform/app-events';
import { onLateReconnect } from '../platform/network';

/** Milliseconds after which the shop may have moved on. Whoever is back sooner goes on with what stands there. */
const MIN_ABSENCE_MS = 60_000;

/** Tells the page in sight what it is told when a page above it has gone: it asks the shop how things stand now. */
export function refreshVisiblePage(): void {
  const page = [...document.querySelectorAll('#main > .ion-page:not(.ion-page-hidden)')].at(-1);
  for (const event of ['ionViewWillEnter', 'ionViewDidEnter']) page?.dispatchEvent(new CustomEvent(event));
}

/**
 * The phone may lie aside for hours, and the customer goes on at the web site or pays there. Or it finds its network only when
 * the page has asked in vain. An answer that came meanwhile may be leading on from the page in sight: then the next one is told
 * instead.
 * @param isSettling somebody is signing in: then all pages load anew afterwards
 */
export function refreshAfterAbsence(isSettling: () => boolean): void {
  const tell = () => void whenNavigated().then(() => isSettling() || refreshVisiblePage());
  let left: number | undefined;
  void onAppState((isActive) => {
    if (!isActive) return void (left ??= Date.now());
    if (left && Date.now() > left + MIN_ABSENCE_MS) tell();
    left = undefined;
  });
  onLateReconnect(tell);
}
