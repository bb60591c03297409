import { ReplacementCartLine } from '../../../core/records/replacement';
import { ClientInfo } from '../../../core/session/client-info';

/** Whether the quantity exceeds the stock or is below the minimum. */
export const isQtyUnavailable = ({ stock, finalMinOrder = 1 }: ReplacementCartLine, qty: number): boolean =>
  qty > stock || stock <= 0 || qty < finalMinOrder;

/** Returns the product codes of the lines that prevent the order from being placed. */
export const unavailableCodes = (lines: ReplacementCartLine[]): string[] =>
  lines.filter((line) => isQtyUnavailable(line, line.orderQty)).map(({ productCode }) => productCode);

const WHAT_TO_DO_TEXT =
  'You can delete above goods and then click “Place Order With Replacement” or go back to choose replacement page to select others instead to finish choose replacement process.';

/** Returns the translated message that these products are out of stock, and what to do. */
export function unavailableMessage(productCodes: string[]): string {
  const list = productCodes.join('、');
  const isRussian = ClientInfo.instance.lang === 'ru';
  const firstLine = isRussian ? 'В наличии нет '.zvtranslate() + list : `${list} ${'are out of stock.'.zvtranslate()}`;
  return `${firstLine}\n${WHAT_TO_DO_TEXT.zvtranslate()}`;
}
