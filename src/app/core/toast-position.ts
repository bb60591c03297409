import { findFreeOffset } from './find-free-offset';

const UNCOVERED_ELEMENTS = '.zv-btn, .zv-foot, .zv-grade, ion-tab-bar';

/** Called when a toast appears. Moves it up or down, so that it doesn't cover the main buttons. */
function moveToast({ target }: Event): void {
  const toast = target as HTMLElement;
  const inner = toast.shadowRoot?.querySelector('.toast-wrapper');
  if (!inner) return;
  // without a transition, or the old position would be measured
  toast.style.transition = 'none';
  toast.style.translate = '';
  const uncovered = [...document.querySelectorAll(UNCOVERED_ELEMENTS)].map((button) => button.getBoundingClientRect());
  toast.style.translate = `0 ${findFreeOffset(inner.getBoundingClientRect(), [], uncovered) ?? 0}px`;
}

/** From now on, moves toasts that would cover the main buttons. */
export function keepToastsOffButtons(): void {
  // a toast in the middle has its final position at once, one at the bottom slides in first
  document.addEventListener('ionToastWillPresent', (event) => setTimeout(() => moveToast(event), 50));
  document.addEventListener('ionToastDidPresent', moveToast);
}
