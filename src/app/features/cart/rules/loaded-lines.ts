import { CartLine, CartProductResult } from '../../../core/records/cart';
import { fillMissingProduct } from '../../../shared/cart/fill-missing-product';

/** Responses take different times, so the calculated ends of one promotion differ. */
const PROMOTION_END_TOLERANCE_MS = 5000;

const jsonCache = new WeakMap<CartLine, string>();

/** Returns a copy of the list page with defaults for missing product data, and with the time at which each promotion ends. */
export function normalizeLines(page: CartProductResult): CartProductResult {
  const { zvPageData } = page ?? {};
  if (!zvPageData) return page;
  return { ...page, zvPageData: { ...zvPageData, datas: zvPageData.datas?.map(normalizeLine) } };
}

function normalizeLine(line: CartLine): CartLine {
  const { promotionCountDown: seconds = 0 } = line;
  return { ...fillMissingProduct(line), promotionEnd: seconds > 0 ? Date.now() + seconds * 1000 : 0 };
}

/** Returns the loaded lines, but reuses the shown object of each unchanged line, so that it isn't rendered again. */
export function reuseUnchangedLines(shown: CartLine[], loaded: CartLine[]): CartLine[] {
  const shownById = new Map(shown.map((line) => [line.id, line]));
  return loaded.map((line) => {
    const shownLine = shownById.get(line.id);
    return shownLine && toComparableJson(shownLine) === toComparableJson(line) && hasSamePromotionEnd(shownLine, line)
      ? shownLine
      : line;
  });
}

const hasSamePromotionEnd = ({ promotionEnd: a = 0 }: CartLine, { promotionEnd: b = 0 }: CartLine) =>
  Math.abs(a - b) < PROMOTION_END_TOLERANCE_MS;

/** Returns the line as JSON, without the remaining time and the end of its promotion. */
function toComparableJson(line: CartLine): string {
  const cached = jsonCache.get(line);
  if (cached) return cached;
  const json = JSON.stringify({ ...line, promotionCountDown: 0, promotionEnd: 0 });
  jsonCache.set(line, json);
  return json;
}
