import { CartLine } from '../../../core/records/cart';
import { ClientInfo } from '../../../core/session/client-info';
import { isFree } from '../../../shared/price/price-rules';
import { linePrice } from '../rules/totals';

/** Marks of what laboratories have confirmed, and of how the goods come. */
const BADGES = [
  { tag: 'ni', text: 'Nickel Free' },
  { tag: 'pb', text: 'Lead Free' },
  { tag: 'rohs', text: 'RoHS' },
  { tag: 'reachTag', text: 'REACH' },
  { tag: 'limit', text: 'Limited Quantity' },
  { tag: 'randomMix', text: 'Random Mixed' },
  { tag: 'fixMix', text: 'Assortment' },
];

/** A line as its row shows it, worked out once for many refreshes of the screen. */
export interface LineFacts {
  isFree: boolean;
  /** Absent when the shop doesn't say. */
  now?: number;
  /** Struck, where it differs from the price. */
  old?: number;
  /** Percent off, when that is what makes the price. */
  promotion?: number;
  /** US dollars by which the line has become cheaper. */
  priceDropUsd: number;
  badges: string[];
  availability: string;
  /** The shop has to get it ready: there is a promise about that. */
  hasOnTimePromise: boolean;
  isOverStock: boolean;
  canRepack: boolean;
  /** The quantity may be changed. */
  canChangeQty: boolean;
  /** Least quantity of goods that have one. */
  minQty: number;
}

/** @param fraction the part of the prices that a big order pays */
export function describeLine(line: CartLine, fraction?: number | null): LineFacts {
  const { base, price, tag } = line;
  /** Nothing is promised of a line that is not ordered. */
  const isOrdered = !line.cartDisabled && !line.shortageInStock;
  const { currency } = ClientInfo.instance;
  const { now, dropUsd: drop } = linePrice(line, fraction, currency);
  const { old, discount } = price;
  const isLate = isShort(line);
  const least = base.isJeProduct || base.isPremium || base.isOnlyForYou ? base.finalMinOrderQty || 1 : 1;
  return {
    isFree: isFree(line),
    now,
    old: now != null && old?.toFixed(currency.scale) !== now.toFixed(currency.scale) ? old : undefined,
    promotion: price.promotion && discount && 100 - discount < 100 * (fraction || 1) ? discount : undefined,
    priceDropUsd: line.qty > 0 ? drop : 0,
    badges: BADGES.filter((badge) => tag?.[badge.tag]).map(({ text }) => text),
    availability: isOrdered ? getAvailability(line) : '',
    hasOnTimePromise: isOrdered && !!base.display && isLate,
    isOverStock: isOrdered && (base.readyTime ?? 0) > 3 && (line.stock ?? 0) > 0,
    canRepack: line.fee != null && !!base.id && !base.isSelected && !line.cartDisabled && !base.isPremium,
    canChangeQty: (line.sample === 2 && isOrdered) || !!line.minBatchShowQty,
    minQty: least,
  };
}

/** Less than anybody can order, or than this line wants. */
const isShort = ({ stock, minOrder, qty }: CartLine) => stock != null && (stock < (minOrder || 1) || qty > stock);

export function getAvailability(line: CartLine): string {
  const { stock = 0, isBindStock, isClearanceInventory } = line;
  const isLimited = isBindStock || isClearanceInventory;
  if (stock > 0 && !isLimited && line.qty <= stock) return 'In Stock';
  if (isShort(line)) return 'Pre-Order';
  return isLimited ? 'Limited Quantity' : '';
}
