import { translate } from '../../../core/i18n/translate';
import { ProductBase, ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import { getFinalPrice, getNewBatchDiscount, getOldPrice } from '../../../shared/price/price-rules';
import { unitText } from '../../../shared/price/unit-text';

/** Parts of a product that only some kinds of lists show. */
interface KindOptions {
  /** Lowest rating that is shown as stars. */
  minStars: number;
  /** `first`: only the most important label. `all`: each label that applies, except for deals on new items. */
  labels: 'first' | 'all';
  /** Only for cards: rows always show it. */
  showsOldPrice?: boolean;
  /** Only for rows. */
  showsOldTierPrices?: boolean;
  /** Products at their lowest price get the label "New Items Limited Deal", too. */
  labelsLowestAsDeal?: boolean;
  /** Shows the hint of the lowest price, the stock warning and the button for sizes and colours. */
  showsExtras?: boolean;
  hidesSizes?: boolean;
  /** Shows the package unit in place of the old price. */
  showsPackageUnit?: boolean;
}

const JUST_ABOVE_3_STARS = 3.01;

const OPTIONS_BY_KIND = {
  list: { minStars: 3, labels: 'first', showsOldTierPrices: true, showsExtras: true },
  /** Lists of similar products and replacements. */
  grid: { minStars: 3, labels: 'all', showsExtras: true },
  /** Recommendations. */
  like: { minStars: JUST_ABOVE_3_STARS, labels: 'all', showsOldPrice: true },
  /** Recommendations with stock warnings and sizes. */
  likeFull: { minStars: JUST_ABOVE_3_STARS, labels: 'all', showsExtras: true },
  /** The customer's own lists. */
  account: { minStars: 3, labels: 'all', showsExtras: true, hidesSizes: true },
  supplier: { minStars: 3, labels: 'all', showsOldPrice: true },
  deal: { minStars: Infinity, labels: 'all', showsOldPrice: true },
  viewed: { minStars: 3, labels: 'all', showsExtras: true, hidesSizes: true, showsPackageUnit: true },
  home: { minStars: Infinity, labels: 'all' },
  homeRated: { minStars: 3, labels: 'all' },
  homeBargain: { minStars: Infinity, labels: 'all', labelsLowestAsDeal: true },
} satisfies Record<string, KindOptions>;

export type ListKind = keyof typeof OPTIONS_BY_KIND;

/** What a product card or row shows. */
export interface ProductFacts {
  /** Coloured mark before the name. */
  mark?: { text: string; look: 'sale' | 'hot' | 'new' };
  /** Average rating. Undefined if it is too low to be shown. */
  stars?: number;
  /** Translated reasons for a low price, such as "Lowest Price Ever". */
  labels: string[];
  /** Price of a package. */
  amount: number;
  /** Highest price, if the price depends on the quantity. `amount` is then the lowest one. */
  maxAmount?: number;
  /** Old price, for the same quantity as `amount`. */
  oldAmount?: number | null;
  oldMaxAmount?: number;
  /** Package size, such as "1 Strand". */
  unit: string;
  /** Contains the unit to show after the price, such as "/ 1 Strand". */
  unitAfterPrice?: ProductBase;
  /** Such as "20% OFF". */
  discount?: string;
  /** Whether the promotion ends today. */
  isLastDay: boolean;
  hasFlashIcon: boolean;
  /** Text about the lowest possible price. */
  hint?: string;
  isLowStock: boolean;
  /** Whether there is a button for other sizes and colours. */
  hasSizes: boolean;
}

/**
 * Returns what a card, or a row if `isRow` is set, shows of a product in a list of this kind. `usePriceNow` ignores the
 * customer's own percentage off.
 */
export function describeProduct(
  product: ProductCard,
  kind: ListKind,
  { usePriceNow = false, isRow = false } = {},
): ProductFacts {
  const options: KindOptions = OPTIONS_BY_KIND[kind];
  const { base, price, star = 0 } = product;
  const tiers = price.step?.length ? price.step : undefined;
  const oldTiers = isRow && options.showsOldTierPrices && tiers?.[0].old ? tiers : undefined;
  const discountPercent = getNewBatchDiscount(product, ClientInfo.instance.batchDiscount, usePriceNow);
  const hasNewSaleMark = options.labels === 'first' && !!product.newProductDisplay;
  const showsOldPrice = !options.showsPackageUnit && (isRow || options.showsOldPrice);
  const isLowStock = !!(product.isClearanceInventory || product.isBindStock) && base.display !== false;
  return {
    mark: hasNewSaleMark ? { text: translate('New Sale'), look: 'sale' } : markOf(product),
    stars: star >= options.minStars ? star : undefined,
    labels: labelsOf(product, options),
    amount: tiers ? tiers.at(-1)!.now : getFinalPrice(product, usePriceNow),
    maxAmount: tiers?.[0].now,
    oldAmount: showsOldPrice && !tiers ? getOldPrice(product) : oldTiers?.at(-1)!.old,
    oldMaxAmount: oldTiers?.[0].old,
    unit: unitText(base),
    unitAfterPrice: options.showsPackageUnit && !tiers ? base : undefined,
    discount: discountPercent ? discountText(discountPercent) : undefined,
    isLastDay: !!price.lastTips,
    hasFlashIcon: hasNewSaleMark && !price.lastTips,
    hint: options.showsExtras ? product.asLowAsPrice : undefined,
    isLowStock: !!options.showsExtras && isLowStock,
    hasSizes: !!options.showsExtras && !options.hidesSizes && !!product.seeSizeColorOptions,
  };
}

/** Returns "20% OFF" in English and Japanese, "-20%" in the other languages. */
export function discountText(percent: number): string {
  return ['en', 'jp'].includes(ClientInfo.instance.lang) ? `${percent}% OFF` : `-${percent}%`;
}

function markOf({ tag, newProduct }: ProductCard): ProductFacts['mark'] {
  if (tag?.hot) return { text: translate('Hot'), look: 'hot' };
  return newProduct ? { text: translate('New'), look: 'new' } : undefined;
}

/** Returns the translated reasons for a low price that this kind of list shows. */
function labelsOf(product: ProductCard, options: KindOptions): string[] {
  const newCustomer = product.newGuestDisplay && 'New Customer Price';
  const newItem = product.newProductDisplay && 'New Items Limited Deal';
  const lowest = product.lowestPriceEver && 'Lowest Price Ever';
  const lowestAsDeal = options.labelsLowestAsDeal && lowest && 'New Items Limited Deal';
  const labels = options.labels === 'first' ? [newCustomer || newItem || lowest] : [newCustomer, lowest, lowestAsDeal];
  return labels.filter((label) => !!label).map((label) => translate(label as string));
}
