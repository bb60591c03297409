import { ProductCard } from '../../../../core/records/product-card';
import { ClientInfo } from '../../../../core/session/client-info';
import {
  Buyer,
  getCurrentPriceStep,
  getFinalPrice,
  getNewBatchDiscount,
  getOldDetailPrice,
} from '../../../../shared/price/price-rules';

export interface Price {
  now: number;
  old?: number;
}

/** Price of a package from a certain quantity on. */
export interface Tier extends Price {
  /** Quantities of the tier, such as "10-49". */
  label: string;
  /** Whether the chosen quantity belongs to this tier. */
  isActive: boolean;
}

/** All prices on the product page and the quick view, in the display currency. */
export interface PriceTable extends Price {
  tiers: Tier[];
  /** In percent. */
  discount?: number;
}

/**
 * Returns the price of one package for a quantity, and the prices for other quantities. A quantity below the minimum, such as
 * an unfinished input, counts as the minimum.
 * @param isReplacement ignores the customer discount
 */
export function priceTable(
  product: ProductCard,
  qty: number,
  isReplacement = false,
  buyer: Buyer = ClientInfo.instance,
): PriceTable {
  const pricedQty = Math.max(qty, product.minOrder || 1);
  // only a single package is free
  const isGift = !!product.isFreeProduct && pricedQty === 1;
  const tier = isGift ? null : getCurrentPriceStep(product, pricedQty);
  return {
    ...(tier
      ? priceOf(tier.now, tier.old)
      : priceOf(getFinalPrice(product, isReplacement, pricedQty, buyer), getOldDetailPrice(product, buyer))),
    tiers: (product.price.step ?? []).map((step) => ({
      ...priceOf(step.now, step.old),
      label: step.step ?? `${step.num}+`,
      isActive: step === tier,
    })),
    discount: getNewBatchDiscount(product, buyer.batchDiscount, isReplacement, pricedQty, buyer) || undefined,
  };
}

/** Leaves out an old price that is not higher than the new one. */
const priceOf = (now: number, old?: number | null): Price => (old && old > now ? { now, old } : { now });
