import { findFreeOffset } from './find-free-offset';

/** What a toast must leave in sight: the way on, and stars that are still to be given. */
const WAYS_ON = '.zv-btn, .zv-foot, .zv-grade, ion-tab-bar';

function makeRoom({ target }: Event): void {
  const toast = target as HTMLElement;
  const inner = toast.shadowRoot?.querySelector('.toast-wrapper');
  if (!inner) return;
  // at once, or it would be measured where it was
  toast.style.transition = 'none';
  toast.style.translate = '';
  const below = [...document.querySelectorAll(WAYS_ON)].map((button) => button.getBoundingClientRect());
  toast.style.translate = `0 ${findFreeOffset(inner.getBoundingClientRect(), [], below) ?? 0}px`;
}

/** From now on, for all toasts. */
export function keepToastsOffButtons(): void {
  // one in the middle has its place as soon as it begins to show, one at the bottom comes up first
  document.addEventListener('ionToastWillPresent', (event) => setTimeout(() => makeRoom(event), 50));
  document.addEventListener('ionToastDidPresent', makeRoom);
}
