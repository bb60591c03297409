const MAX_PRESENT_MS = 1000;

let presenting: Promise<unknown> | undefined;

/**
 * Waits for modals that are being presented, up to a second for each, and then calls `present`. Two modals at once would
 * fight for the focus.
 */
export async function presentInTurn<T>(present: () => Promise<T>): Promise<T> {
  while (presenting) await presenting;
  const presented = present();
  const timeout = new Promise((resolve) => setTimeout(resolve, MAX_PRESENT_MS));
  presenting = Promise.race([presented.catch(() => undefined), timeout]).finally(() => (presenting = undefined));
  return presented;
}
