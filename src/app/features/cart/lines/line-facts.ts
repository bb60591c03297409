import { CartLine } from '../../../core/records/cart';
import { ClientInfo } from '../../../core/session/client-info';
import { isFree } from '../../../shared/price/price-rules';
import { linePrice } from '../rules/totals';

const BADGES = [
  { tag: 'ni', text: 'Nickel Free' },
  { tag: 'pb', text: 'Lead Free' },
  { tag: 'rohs', text: 'RoHS' },
  { tag: 'reachTag', text: 'REACH' },
  { tag: 'limit', text: 'Limited Quantity' },
  { tag: 'randomMix', text: 'Random Mixed' },
  { tag: 'fixMix', text: 'Assortment' },
];

/** What the row of a cart line shows. Calculated once per change of the line, not in each change detection. */
export interface LineFacts {
  isFree: boolean;
  /** Price of a package. */
  now?: number;
  /** Former price, if it differs from the current one. */
  old?: number;
  /** Discount of a promotion in percent, unless the discount of a big order is higher. */
  promotion?: number;
  /** Amount by which the whole line has become cheaper since it was added. */
  priceDropUsd: number;
  badges: string[];
  availability: string;
  /** Whether the on-time service applies. It is only for goods that are not in stock. */
  hasOnTimePromise: boolean;
  /** Whether to show how long the delivery of quantities above the stock takes: only for a long `readyTime`. */
  isOverStock: boolean;
  canRepack: boolean;
  canChangeQty: boolean;
  minQty: number;
}

/**
 * Returns what the row of a line shows, such as its price and badges.
 * @param priceFactor factor for the prices of a big order, such as 0.95
 */
export function describeLine(line: CartLine, priceFactor?: number | null): LineFacts {
  const { base, price, tag } = line;
  const canBeOrdered = !line.cartDisabled && !line.shortageInStock;
  const { currency } = ClientInfo.instance;
  const { now, dropUsd: priceDropUsd } = linePrice(line, priceFactor, currency);
  const { old, discount } = price;
  const isPreOrder = isStockTooLow(line);
  const minQty = base.isJeProduct || base.isPremium || base.isOnlyForYou ? base.finalMinOrderQty || 1 : 1;
  return {
    isFree: isFree(line),
    now,
    old: now != null && old?.toFixed(currency.scale) !== now.toFixed(currency.scale) ? old : undefined,
    promotion: price.promotion && discount && 100 - discount < 100 * (priceFactor || 1) ? discount : undefined,
    priceDropUsd: line.qty > 0 ? priceDropUsd : 0,
    badges: BADGES.filter((badge) => tag?.[badge.tag]).map(({ text }) => text),
    availability: canBeOrdered ? getAvailability(line) : '',
    hasOnTimePromise: canBeOrdered && !!base.display && isPreOrder,
    isOverStock: canBeOrdered && (base.readyTime ?? 0) > 3 && (line.stock ?? 0) > 0,
    canRepack: line.fee != null && !!base.id && !base.isSelected && !line.cartDisabled && !base.isPremium,
    // `sample` 2: the quantity can be changed
    canChangeQty: (line.sample === 2 && canBeOrdered) || !!line.minBatchShowQty,
    minQty,
  };
}

const isStockTooLow = ({ stock, minOrder, qty }: CartLine) => stock != null && (stock < (minOrder || 1) || qty > stock);

/** Returns the availability of a line as an untranslated text, such as "In Stock", or an empty one if it is unknown. */
export function getAvailability(line: CartLine): string {
  const { stock = 0, isBindStock, isClearanceInventory } = line;
  const isLimited = isBindStock || isClearanceInventory;
  if (stock > 0 && !isLimited && line.qty <= stock) return 'In Stock';
  if (isStockTooLow(line)) return 'Pre-Order';
  return isLimited ? 'Limited Quantity' : '';
}
