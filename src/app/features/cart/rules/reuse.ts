import { CartLine } from '../../../core/records/cart';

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

const contentOf = (line: CartLine) => JSON.stringify({ ...line, promotionCountDown: !!line.promotionCountDown });
