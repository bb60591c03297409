import { findFreeOffset } from './find-free-offset';

const MAIN_BUTTONS = '.zv-btn, .zv-foot, .zv-grade, ion-tab-bar';

/** Called when a toast appears. Moves it up or down, so that it doesn't cover the main buttons. */
function moveToast({ target }: Event): void {
  const toast = target as HTMLElement;
  const inner = toast.shadowRoot?.querySelector('.toast-wrapper');
  if (!inner) return;
  // without a transition, or the old position would be measured
  toast.style.transition = 'none';
  toast.style.translate = '';
  const buttonBoxes = [...document.querySelectorAll(MAIN_BUTTONS)].map((button) => button.getBoundingClientRect());
  toast.style.translate = `0 ${findFreeOffset(inner.getBoundingClientRect(), buttonBoxes) ?? 0}px`;
}

/** From now on, moves toasts that would cover the main buttons. */
export function keepToastsOffButtons(): void {
  // a toast in the middle can be moved at once, a toast at the bottom only after it has slid in
  document.addEventListener('ionToastWillPresent', (event) => setTimeout(() => moveToast(event), 50));
  document.addEventListener('ionToastDidPresent', moveToast);
}
