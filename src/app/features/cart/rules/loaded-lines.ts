import { CartLine, CartProductResult } from '../../../core/records/cart';
import { fillMissingProduct } from '../../../shared/cart/fill-missing-product';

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
