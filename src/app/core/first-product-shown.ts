/** Time limit for the first product. */
const MAX_WAIT_MS = 5000;

let resolveShown: () => void;

/**
 * Resolves when the first product is visible. Until then, everything that the first screen doesn't need must wait, to leave
 * it the network and the processor. Also resolves when the customer touches the screen or opens another page, or after a time
 * limit.
 */
export const firstProductShown = new Promise<void>((resolve) => (resolveShown = resolve));

/** Resolves `firstProductShown` now. */
export function stopWaitingForProducts(): void {
  document.removeEventListener('load', onLoad, true);
  document.removeEventListener('pointerdown', stopWaitingForProducts, true);
  resolveShown();
}

/**
 * Starts to watch for the first product, the first touch and the time limit, which resolve `firstProductShown`. Call it once,
 * before the first screen is rendered.
 */
export function watchForFirstProduct(): void {
  document.addEventListener('load', onLoad, true);
  document.addEventListener('pointerdown', stopWaitingForProducts, true);
  setTimeout(stopWaitingForProducts, MAX_WAIT_MS);
}

/** Called when a picture or another resource has loaded. Only the picture of a product counts. */
function onLoad({ target }: Event): void {
  if ((target as Element).closest?.('app-product-card')) stopWaitingForProducts();
}
