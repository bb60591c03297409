import { CartLine, CartProductResult } from '../../../core/records/cart';
import { fillMissingProduct } from '../../../shared/cart/fill-missing-product';

/** By so many milliseconds the ends of one promotion differ, since answers take their time. */
const PROMOTION_END_TOLERANCE_MS = 5000;

/** What each line on screen holds, so that only new ones are read. */
const contents = new WeakMap<CartLine, string>();

/** A page of the cart as it arrives: all its lines can be drawn, and their promotions end at moments of this phone's clock. */
export function normalizeLines(page: CartProductResult): CartProductResult {
  const { zvPageData } = page ?? {};
  if (!zvPageData) return page;
  return { ...page, zvPageData: { ...zvPageData, datas: zvPageData.datas?.map(readLine) } };
}

function readLine(line: CartLine): CartLine {
  const { promotionCountDown: seconds = 0 } = line;
  return { ...fillMissingProduct(line), promotionEnd: seconds > 0 ? Date.now() + seconds * 1000 : 0 };
}

/**
 * The lines of a new answer, each as the object that is on screen already when nothing about it has changed: only the
 * others are drawn anew. A promotion that runs down is no change.
 */
export function reuseUnchangedLines(shown: CartLine[], arrived: CartLine[]): CartLine[] {
  const known = new Map(shown.map((line) => [line.id, line]));
  return arrived.map((line) => {
    const before = known.get(line.id);
    return before && contentOf(before) === contentOf(line) && endsLike(before, line) ? before : line;
  });
}

const endsLike = ({ promotionEnd: a = 0 }: CartLine, { promotionEnd: b = 0 }: CartLine) =>
  Math.abs(a - b) < PROMOTION_END_TOLERANCE_MS;

function contentOf(line: CartLine): string {
  const known = contents.get(line);
  if (known) return known;
  const content = JSON.stringify({ ...line, promotionCountDown: 0, promotionEnd: 0 });
  contents.set(line, content);
  return content;
}
