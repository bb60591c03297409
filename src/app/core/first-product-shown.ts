const MAX_WAIT_MS = 5000;

let resolveShown: () => void;

/**
 * Resolves when the first product is visible, when the customer touches the screen or opens another page, or after 5 seconds.
 * Code that the first screen doesn't need must wait for this, so that the screen loads faster.
 */
export const firstProductShown = new Promise<void>((resolve) => (resolveShown = resolve));

/** Resolves `firstProductShown` now. */
export function stopWaitingForProducts(): void {
  document.removeEventListener('load', onImageLoad, true);
  document.removeEventListener('pointerdown', stopWaitingForProducts, true);
  resolveShown();
}

/**
 * Makes `firstProductShown` resolve when a product is visible, at the first touch, or after 5 seconds. Call it once, before
 * the first screen is rendered.
 */
export function watchForFirstProduct(): void {
  document.addEventListener('load', onImageLoad, true);
  document.addEventListener('pointerdown', stopWaitingForProducts, true);
  setTimeout(stopWaitingForProducts, MAX_WAIT_MS);
}

function onImageLoad({ target }: Event): void {
  if ((target as Element).closest?.('app-product-card')) stopWaitingForProducts();
}
