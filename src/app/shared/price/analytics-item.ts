import Big from 'big.js';
import { roundHalfUp } from '../../core/money/round';
import { ProductCard } from '../../core/records/product-card';
import { ClientInfo } from '../../core/session/client-info';

/** Returns a product as an item for analytics: its code with the language, a short name and the category. */
export function analyticsItem({ base }: ProductCard) {
  const { lang } = ClientInfo.instance;
  const name = base.name ?? '';
  return {
    item_id: base.code + (lang === 'en' ? '' : lang),
    item_name: name.includes(',') ? name.split(',')[0] : name.slice(0, 20),
    item_category: base.showCategoryName,
  };
}

/**
 * Returns the price of one package in the customer's currency, with and without its discount. If there are price tiers, the
 * first one counts. 0 if a product that is no longer sold has no price.
 */
export function unitPrice({ price }: ProductCard): { now: number; listed: number } {
  const tier = price.step?.[0];
  const now = (tier ?? price).now ?? 0;
  const listed = tier ? tier.old || tier.now : price.discount ? (price.old ?? now) : now;
  return { now, listed };
}

/** Converts an amount from the customer's currency to US dollars. */
export function toUsd(amount: number): number {
  return roundHalfUp(Big(amount).div(ClientInfo.instance.currency.rate), 2).toNumber();
}
