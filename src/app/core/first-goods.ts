/** Milliseconds after which nobody waits for goods any longer. */
const LONGEST = 5000;

let come: () => void;

/**
 * Until a product shows, the first screen has the line and the processor to itself: what it doesn't need waits for this. It
 * resolves without goods too, when the customer touches the screen, goes elsewhere, or after a while.
 */
export const firstGoods = new Promise<void>((resolve) => (come = resolve));

export function endWaitForGoods(): void {
  document.removeEventListener('load', look, true);
  document.removeEventListener('pointerdown', endWaitForGoods, true);
  come();
}

/** To be called once, before anything is drawn. */
export function watchForGoods(): void {
  document.addEventListener('load', look, true);
  document.addEventListener('pointerdown', endWaitForGoods, true);
  setTimeout(endWaitForGoods, LONGEST);
}

function look({ target }: Event): void {
  if ((target as Element).closest?.('app-product-card')) endWaitForGoods();
}
