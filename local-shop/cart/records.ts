import type { CartLine as CartLineRecord, CartStatistic, CartTab } from '../../src/app/core/records/cart';
import type { Call } from '../call';
import { displayAmount, fullPrice, percentFor, percentOf, type Product, productCard } from '../catalogue';
import { packingFee } from '../packing';
import { billOf, isFreeSample, productOf, unavailableReason } from './bill';
import { cartDiscounts } from './discounts';
import type { CartLine } from './lines';

/** Working days until packages that exceed the stock are ready. */
const RESTOCK_DAYS = 5;
/** Value of a line's `sample` field that lets the customer change the quantity. */
const QTY_EDITABLE = 2;

/** Heavy products have no shipping discount. */
export const isHeavy = ({ weight }: Product) => weight > 1000;
/** Magnets and glue are not accepted by every carrier. */
export const isRestricted = ({ name }: Product) => /magnet|glue/i.test(name);

const TABS: Record<CartTab, (found: Product) => boolean> = {
  All: () => true,
  Normal: ({ deal }) => !deal,
  Promotion: ({ deal }) => !!deal,
  NoShippingDiscount: isHeavy,
  Limite: isRestricted,
};

/** Filters by the number in the request. 1: enough in stock, 2: more than in stock, 3: limited stock. */
const STOCK_FILTERS: Record<number, (line: CartLineRecord) => boolean> = {
  1: (line) => line.qty <= line.stock! && !hasLimitedStock(line),
  2: (line) => line.qty > line.stock! && !hasLimitedStock(line),
  3: (line) => hasLimitedStock(line),
};
/** Whether the product is not reordered when it runs out. */
const hasLimitedStock = ({ isBindStock, isClearanceInventory }: CartLineRecord) =>
  !!(isBindStock || isClearanceInventory);

export const linesOf = ({ state, owner }: Call): CartLine[] => state.cart(owner);
const inTab = (line: CartLine, tab: CartTab = 'All') => TABS[tab](productOf(line));

/** Returns the lines for the requested tab, category and stock filter. */
export function filteredLineRecords(call: Call): CartLineRecord[] {
  const { strProductType, categoryId, inStock } = call.body;
  const isInCategory = ({ categories }: Product) => !categoryId || categories.some(({ id }) => id === categoryId);
  const records = linesOf(call)
    .filter((line) => inTab(line, strProductType) && isInCategory(productOf(line)))
    .map((line) => lineRecord(line, call));
  return inStock ? records.filter(STOCK_FILTERS[inStock]) : records;
}

/** Returns a cart line for the app. Its price doesn't include the quantity discount of the whole order yet. */
export function lineRecord(line: CartLine, call: Call): CartLineRecord {
  const found = productOf(line);
  const record = productCard(found, call);
  const stock = call.state.stock.of(found);
  const unavailable = unavailableReason(line, call);
  const exceedsStock = line.qty > stock && stock > 0;
  const full = fullPrice(found, line.qty);
  const percent = percentFor(found, call);
  const isFree = isFreeSample(line, found);
  const usd = isFree ? 0 : percentOf(full, percent);
  const usdWhenAdded = isFree ? 0 : percentOf(full, line.percentWhenAdded ?? percent) * line.qty;
  const priceDrop = Math.round((usdWhenAdded - usd * line.qty) * 100) / 100;
  return {
    ...record,
    base: { ...record.base, readyTime: exceedsStock ? RESTOCK_DAYS : record.base.readyTime },
    price: {
      now: displayAmount(usd, call.currency),
      old: displayAmount(full, call.currency),
      discount: 100 - percent,
      promotion: record.price.promotion,
      salePrice: full,
      step: isFree ? undefined : record.price.step,
    },
    id: line.id,
    qty: line.qty,
    stock,
    fee: displayAmount(packingFee(line), call.currency),
    hasFee: !!line.packing?.type,
    cartDisabled: unavailable === 'gone',
    hasSimilarProduct: unavailable === 'gone',
    shortageInStock: unavailable === 'short',
    // lets the customer reduce the quantity
    minBatchShowQty: unavailable === 'short' ? 1 : 0,
    sample: QTY_EDITABLE,
    firstJoinPrice: Math.round(usdWhenAdded * 100) / 100,
    whetherReducePrice: priceDrop > 0,
    reducePrice: Math.max(0, priceDrop),
    promotionCountDown: found.deal?.seconds,
  };
}

/** Returns the totals of the selected lines. In the tab "Shipping Restriction" only its own lines count. */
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
