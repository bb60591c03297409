/** Milliseconds after which nobody waits for goods any longer. */
const MAX_WAIT_MS = 5000;

let come: () => void;

/**
 * Until a product shows, the first screen has the line and the processor to itself: what it doesn't need waits for this. It
 * resolves without goods too, when the customer touches the screen, goes elsewhere, or after a while.
 */
export const firstProductShown = new Promise<void>((resolve) => (come = resolve));

export function stopWaitingForProducts(): void {
  document.removeEventListener('load', look, true);
  document.removeEventListener('pointerdown', stopWaitingForProducts, true);
  come();
}

/** To be called once, before anything is drawn. */
export function watchForFirstProduct(): void {
  document.addEventListener('load', look, true);
  document.addEventListener('pointerdown', stopWaitingForProducts, true);
  setTimeout(stopWaitingForProducts, MAX_WAIT_MS);
}

function look({ target }: Event): void {
  if ((target as Element).closest?.('app-product-card')) stopWaitingForProducts();
}
