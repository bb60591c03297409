/** Milliseconds in which a modal has come up. */
const RISE = 1000;

let rising: Promise<unknown> | undefined;

/** Lets modals come up one after the other: of two at once each would take the focus from the other, without end. */
export async function rise<T>(stand: () => Promise<T>): Promise<T> {
  while (rising) await rising;
  const standing = stand();
  const isOver = new Promise((resolve) => setTimeout(resolve, RISE));
  rising = Promise.race([standing.catch(() => undefined), isOver]).finally(() => (rising = undefined));
  return standing;
}
