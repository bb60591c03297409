import { translate } from '../../../core/i18n/translate';
import { ProductBase, ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import { getFinalPrice, getNewBatchDiscount, getOldPrice } from '../../../shared/price/price-rules';
import { unitText } from '../../../shared/price/unit-text';

/** What the lists of the shop show of a product, where they differ. */
interface Shows {
  /** Stars from this rating on. */
  stars: number;
  /** One label, the most important, also of deals on new items, or each that applies. */
  labels: 'first' | 'all';
  /** The struck price beside the price, on cards too: rows always have it. */
  old?: boolean;
  /** In rows also the struck prices of the tiers. */
  oldTiers?: boolean;
  /** A product at its lowest price is a deal on new items as well. */
  lowestIsLimited?: boolean;
  /** The lowest price hint, the stock warning and the way to sizes and colours. */
  extras?: boolean;
  /** The customer was offered this very product, in no other size or colour. */
  fixed?: boolean;
  /** The package beside the price, in place of the struck price. */
  perPackage?: boolean;
}

const JUST_ABOVE_3_STARS = 3.01;

const KINDS = {
  /** Product lists. */
  list: { stars: 3, labels: 'first', oldTiers: true, extras: true },
  /** Lists of similar things and substitutes. */
  grid: { stars: 3, labels: 'all', extras: true },
  /** Recommendations. */
  like: { stars: JUST_ABOVE_3_STARS, labels: 'all', old: true },
  likeFull: { stars: JUST_ABOVE_3_STARS, labels: 'all', extras: true },
  /** The customer's own lists. */
  account: { stars: 3, labels: 'all', extras: true, fixed: true },
  /** Some goods of a supplier. */
  supplier: { stars: 3, labels: 'all', old: true },
  /** Deals that run out. */
  deal: { stars: Infinity, labels: 'all', old: true },
  /** What the customer has looked at. */
  viewed: { stars: 3, labels: 'all', extras: true, fixed: true, perPackage: true },
  /** Strips of the home tab; stars where the strip wants them. */
  home: { stars: Infinity, labels: 'all' },
  homeRated: { stars: 3, labels: 'all' },
  homeBargain: { stars: Infinity, labels: 'all', lowestIsLimited: true },
} satisfies Record<string, Shows>;

export type ListKind = keyof typeof KINDS;

/** A product as its card or row shows it, worked out once for many refreshes of the screen. */
export interface ProductFacts {
  mark?: { text: string; look: 'sale' | 'hot' | 'new' };
  stars?: number;
  labels: string[];
  amount: number;
  /** The highest tier; then the amount is the lowest. */
  to?: number;
  /** With tiers the lowest as well. */
  old?: number | null;
  oldTo?: number;
  /** "1 Strand" */
  unit: string;
  /** What holds it, where the price is said to be for it. */
  per?: ProductBase;
  discount?: string;
  isLastDay: boolean;
  /** The discount is that of a flash sale. */
  isFlashSale: boolean;
  hint?: string;
  hurry: boolean;
  hasSizes: boolean;
}

export function describeProduct(
  product: ProductCard,
  kind: ListKind,
  { usePriceNow = false, isRow = false } = {},
): ProductFacts {
  const shows: Shows = KINDS[kind];
  const { base, price, star = 0 } = product;
  const tiers = price.step?.length ? price.step : undefined;
  const oldTiers = isRow && shows.oldTiers && tiers?.[0].old ? tiers : undefined;
  const off = getNewBatchDiscount(product, ClientInfo.instance.batchDiscount, usePriceNow);
  const isDeal = shows.labels === 'first' && !!product.newProductDisplay;
  const hasOld = !shows.perPackage && (isRow || shows.old);
  return {
    mark: isDeal ? { text: translate('New Sale'), look: 'sale' } : markOf(product),
    stars: star >= shows.stars ? star : undefined,
    labels: labelsOf(product, shows),
    amount: tiers ? tiers.at(-1)!.now : getFinalPrice(product, usePriceNow),
    to: tiers?.[0].now,
    old: hasOld && !tiers ? getOldPrice(product) : oldTiers?.at(-1)!.old,
    oldTo: oldTiers?.[0].old,
    unit: unitText(base),
    per: shows.perPackage && !tiers ? base : undefined,
    discount: off ? discountText(off) : undefined,
    isLastDay: !!price.lastTips,
    isFlashSale: isDeal && !price.lastTips,
    hint: shows.extras ? product.asLowAsPrice : undefined,
    hurry: !!shows.extras && !!(product.isClearanceInventory || product.isBindStock),
    hasSizes: !!shows.extras && !shows.fixed && !!product.seeSizeColorOptions,
  };
}

/** "20% OFF" in English and Japanese, "-20%" in the other languages. */
export function discountText(percent: number): string {
  return ['en', 'jp'].includes(ClientInfo.instance.lang) ? `${percent}% OFF` : `-${percent}%`;
}

function markOf({ tag, newProduct }: ProductCard): ProductFacts['mark'] {
  if (tag?.hot) return { text: translate('Hot'), look: 'hot' };
  return newProduct ? { text: translate('New'), look: 'new' } : undefined;
}

function labelsOf(product: ProductCard, shows: Shows): string[] {
  const guest = product.newGuestDisplay && 'New Customer Price';
  const limited = product.newProductDisplay && 'New Items Limited Deal';
  const lowest = product.lowestPriceEver && 'Lowest Price Ever';
  const bargain = shows.lowestIsLimited && lowest && 'New Items Limited Deal';
  const labels = shows.labels === 'first' ? [guest || limited || lowest] : [guest, lowest, bargain];
  return labels.filter((label) => !!label).map((label) => translate(label as string));
}
