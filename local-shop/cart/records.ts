import type { CartLine as CartLineRecord, CartStatistic, CartTab } from '../../src/app/core/records/cart';
import type { Call } from '../call';
import { displayAmount, fullPrice, percentFor, percentOf, type Product, productCard } from '../catalogue';
import { packingFee } from '../packing';
import type { CartLine } from '../state';
import { billOf, isFreeSample, productOf, unavailableReason } from './bill';
import { cartDiscounts } from './discounts';

/** Packages that the shop has to order first take so many days. */
const RESTOCK_DAYS = 5;
const QTY_EDITABLE = 2;

/** They have no shipping discount. */
export const isHeavy = ({ weight }: Product) => weight > 1000;
/** Not every carrier takes magnets and glue. */
export const isRestricted = ({ name }: Product) => /magnet|glue/i.test(name);

const TABS: Record<CartTab, (found: Product) => boolean> = {
  All: () => true,
  Normal: ({ deal }) => !deal,
  Promotion: ({ deal }) => !!deal,
  NoShippingDiscount: isHeavy,
  Limite: isRestricted,
};

/** Choices of the stock filter by their number; 0 for all. */
const STOCK_FILTERS: Record<number, (line: CartLineRecord) => boolean> = {
  1: (line) => line.qty <= line.stock! && !isScarce(line),
  2: (line) => line.qty > line.stock! && !isScarce(line),
  3: (line) => isScarce(line),
};
const isScarce = ({ isBindStock, isClearanceInventory }: CartLineRecord) => !!(isBindStock || isClearanceInventory);

export const linesOf = ({ state, owner }: Call): CartLine[] => state.cart(owner);
const inTab = (line: CartLine, tab: CartTab = 'All') => TABS[tab](productOf(line));

/** The lines that the page wants to see: of a tab, a category and a state of the stock. */
export function filteredLineRecords(call: Call): CartLineRecord[] {
  const { strProductType, categoryId, inStock } = call.body;
  const isInCategory = ({ categories }: Product) => !categoryId || categories.some(({ id }) => id === categoryId);
  const records = linesOf(call)
    .filter((line) => inTab(line, strProductType) && isInCategory(productOf(line)))
    .map((line) => lineRecord(line, call));
  return inStock ? records.filter(STOCK_FILTERS[inStock]) : records;
}

/** The product with what the cart adds to it. What the size of the order takes off is not in its price yet. */
export function lineRecord(line: CartLine, call: Call): CartLineRecord {
  const found = productOf(line);
  const record = productCard(found, call);
  const stock = call.state.stock.of(found);
  const unavailable = unavailableReason(line, call);
  const isOver = line.qty > stock && stock > 0;
  const full = fullPrice(found, line.qty);
  const percent = percentFor(found, call);
  const isForFree = isFreeSample(line, found);
  const usd = isForFree ? 0 : percentOf(full, percent);
  const usdWhenAdded = isForFree ? 0 : percentOf(full, line.percentWhenAdded ?? percent) * line.qty;
  const drop = Math.round((usdWhenAdded - usd * line.qty) * 100) / 100;
  return {
    ...record,
    base: { ...record.base, readyTime: isOver ? RESTOCK_DAYS : record.base.readyTime },
    price: {
      now: displayAmount(usd, call.currency),
      old: displayAmount(full, call.currency),
      discount: 100 - percent,
      promotion: record.price.promotion,
      salePrice: full,
      step: isForFree ? undefined : record.price.step,
    },
    id: line.id,
    qty: line.qty,
    stock,
    fee: displayAmount(packingFee(line), call.currency),
    hasFee: !!line.packing?.type,
    cartDisabled: unavailable === 'gone',
    hasSimilarProduct: unavailable === 'gone',
    shortageInStock: unavailable === 'short',
    // a line that wants too much can be helped
    minBatchShowQty: unavailable === 'short' ? 1 : 0,
    sample: QTY_EDITABLE,
    firstJoinPrice: Math.round(usdWhenAdded * 100) / 100,
    whetherReducePrice: drop > 0,
    reducePrice: Math.max(0, drop),
    promotionCountDown: found.deal?.seconds,
  };
}

/** What the ticked lines come to. Of the shipping restrictions only these lines are ordered. */
export function cartStatistic(call: Call): CartStatistic {
  const { checkedCartIds, strProductType } = call.body;
  const lines = linesOf(call);
  const onlyRestricted = strProductType === 'Limite';
  const ids = lines
    .filter((line) => (checkedCartIds?.includes(line.id) ?? true) && (!onlyRestricted || inTab(line, 'Limite')))
    .map(({ id }) => id);
  const bill = billOf(call, ids);
  const amountOf = (which: (found: Product) => boolean) =>
    Math.round(bill.lines.reduce((usd, { product, sum }) => usd + (which(product) ? sum : 0), 0) * 100) / 100;
  const discounted = amountOf((found) => !isHeavy(found));
  const count = (tab: CartTab) => lines.filter((line) => inTab(line, tab)).length;
  return {
    giftProductId: bill.gift?.productId,
    orderDiscount: bill.discount ? 1 - bill.discount / 100 : null,
    totalWeight: bill.weight,
    needPayPrice: displayAmount(bill.total, call.currency),
    productTotalAmount: bill.goods,
    zvProductTotalAmount: amountOf(({ selected }) => !selected),
    selectedProductTotalAmount: amountOf(({ selected }) => selected),
    noVolumeProductAmount: discounted,
    checkedProductQtyMap: {
      All: count('All'),
      Normal: count('Normal'),
      Promotion: count('Promotion'),
      FreightExcludeProduct: count('NoShippingDiscount'),
      Limite: count('Limite'),
    },
    freightActivity: cartDiscounts(bill.packages, discounted, call),
  };
}
