import type { OrderItem, OrderItemKindCounts, OrderItemSnapshot } from '../../src/app/core/records/order';
import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Call } from '../call';
import { displayAmount, pictureUrl, productById } from '../catalogue';
import { productTitle, translate, translateUnit } from '../translations';
import { type Order, type OrderLine, statusOf } from './order';
import { readyOf } from './progress';

/** Records of an order's lines for the app. */

const [REGULAR_STATUS, CANCELLED_STATUS, BACK_ORDER_STATUS] = [1, 12, 13];

export const productOf = ({ productId }: OrderLine) => productById(productId)!;

/** Premium products are made or ordered only after the customer's order. */
const isPreOrder = (line: OrderLine) => productOf(line).premium;
const isHeavy = (line: OrderLine) => productOf(line).weight > 1000;

/** Kinds of lines by the app's filter labels. */
const ITEM_KINDS: Record<string, [name: keyof OrderItemKindCounts, isOf: (line: OrderLine) => boolean]> = {
  'Regular items': ['NORMAL', (line) => !productOf(line).deal],
  'Promotion Items': ['PROMOTION', (line) => !!productOf(line).deal],
  'Pre-Order Items': ['PREORDER', isPreOrder],
  'No Shipping Discount': ['FreightExcludeProduct', isHeavy],
  'Back Order': ['backOrder', ({ isBackOrder }) => !!isBackOrder],
  Cancel: ['canceled', ({ isCancelled }) => !!isCancelled],
};

export const countKinds = (lines: OrderLine[]): OrderItemKindCounts =>
  Object.fromEntries(Object.values(ITEM_KINDS).map(([name, isOf]) => [name, lines.filter(isOf).length]));

export const linesOfKind = (lines: OrderLine[], label: string | undefined): OrderLine[] =>
  lines.filter(ITEM_KINDS[label ?? '']?.[1] ?? (() => true));

export function itemRecord(line: OrderLine, order: Order, { currency, lang }: Call): OrderItem {
  const { id, productId, qty, price, fullPrice, packing, packingFee, isCancelled, isBackOrder } = line;
  const found = productOf(line);
  const show = (usd: number) => displayAmount(usd, currency);
  return {
    id,
    productId,
    name: productTitle(found.name, lang),
    code: found.code,
    imgUrl: pictureUrl(found.pictures[0]),
    unitQty: found.package.qty,
    unit: translateUnit(found.base.unit, found.package.qty, lang),
    old: fullPrice > price ? show(fullPrice) : null,
    now: show(price),
    orderQty: qty,
    readyQty: readyOf(line, order),
    itemStatus: isCancelled ? CANCELLED_STATUS : isBackOrder ? BACK_ORDER_STATUS : REGULAR_STATUS,
    preOrder: isPreOrder(line),
    presellTimeoutCompensateIsShow: isPreOrder(line) && !isCancelled,
    readyDays: statusOf(order) > OrderStatus.Preparing ? line.readyDays : 0,
    freightExcludeProduct: isHeavy(line),
    packNum: packing?.num,
    packMsg: packing?.msg,
    fee: packingFee ? show(packingFee) : null,
    showDownTestReport: true,
  };
}

export function itemSnapshotRecord(line: OrderLine, { lang }: Call): OrderItemSnapshot {
  const { name, code, pictures, discontinued, imitation, id, categories, package: pack, base } = productOf(line);
  return {
    item: { name: productTitle(name, lang), code },
    images: pictures.map(pictureUrl),
    display: !discontinued,
    isImitationBrand: imitation,
    productId: id,
    desc: `<p>${categories.map((category) => translate(category.name, lang)).join(' / ')}</p><p>${pack.qty} ${translateUnit(base.unit, pack.qty, lang)}</p>`,
  };
}
