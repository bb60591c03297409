/** Milliseconds in which a modal has come up. */
const MAX_PRESENT_MS = 1000;

let rising: Promise<unknown> | undefined;

/** Lets modals come up one after the other: of two at once each would take the focus from the other, without end. */
export async function presentInTurn<T>(stand: () => Promise<T>): Promise<T> {
  while (rising) await rising;
  const standing = stand();
  const isOver = new Promise((resolve) => setTimeout(resolve, MAX_PRESENT_MS));
  rising = Promise.race([standing.catch(() => undefined), isOver]).finally(() => (rising = undefined));
  return standing;
}
