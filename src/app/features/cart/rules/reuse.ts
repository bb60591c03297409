import { CartLine } from '../../../core/records/cart';

/** What each line on screen holds, so that only new ones are read. */
const contents = new WeakMap<CartLine, string>();

/**
 * The lines of a new answer, each as the object that is on screen already when nothing about it has changed: only the
 * others are drawn anew. A promotion that runs down is no change.
 */
export function reuse(shown: CartLine[], arrived: CartLine[]): CartLine[] {
  const known = new Map(shown.map((line) => [line.id, line]));
  return arrived.map((line) => {
    const before = known.get(line.id);
    return before && contentOf(before) === contentOf(line) ? before : line;
  });
}

function contentOf(line: CartLine): string {
  const known = contents.get(line);
  if (known) return known;
  const content = JSON.stringify({ ...line, promotionCountDown: !!line.promotionCountDown });
  contents.set(line, content);
  return content;
}
