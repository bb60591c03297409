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
  /** Struck. */
  old?: number;
}

/** What a package costs from a quantity on. */
export interface Tier extends Price {
  /** "10-49" */
  label: string;
  /** The quantity chosen lies in it. */
  isActive: boolean;
}

/** All that a product page and a quick view say about money. Amounts are in the display currency. */
export interface PriceTable extends Price {
  tiers: Tier[];
  /** In percent. */
  discount?: number;
}

/**
 * The price of one package in a quantity, and what other quantities cost. The headline and the tier that is marked are
 * always the same price. A quantity below the least one, as while the customer types, counts as the least one.
 */
export function priceTable(
  product: ProductCard,
  qty: number,
  isReplacement = false,
  buyer: Buyer = ClientInfo.instance,
): PriceTable {
  const bought = Math.max(qty, product.minOrder || 1);
  const isGift = !!product.isFreeProduct && bought === 1;
  const tier = isGift ? null : getCurrentPriceStep(product, bought);
  return {
    ...(tier
      ? priceOf(tier.now, tier.old)
      : priceOf(getFinalPrice(product, isReplacement, bought, buyer), getOldDetailPrice(product, buyer))),
    tiers: (product.price.step ?? []).map((step) => ({
      ...priceOf(step.now, step.old),
      label: step.step ?? `${step.num}+`,
      isActive: step === tier,
    })),
    discount: getNewBatchDiscount(product, buyer.batchDiscount, isReplacement, bought, buyer) || undefined,
  };
}

const priceOf = (now: number, old?: number | null): Price => (old && old > now ? { now, old } : { now });
