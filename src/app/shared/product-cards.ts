import { ProductCard } from '../core/records/product-card';

/** What lists show: cards, or rows that hold theirs in a field. */
export type CardRecord = ProductCard | { info: ProductCard } | { appProduct: ProductCard };

export function cardOf(record: CardRecord): ProductCard {
  if ('info' in record && record.info?.base) return record.info;
  return 'appProduct' in record ? record.appProduct : (record as ProductCard);
}

/** There is enough of the product to draw it. One that is priced by quantity needs no other price. */
export const isRenderable = (card: ProductCard | undefined): boolean =>
  !!card?.base && (card.price?.now ?? card.price?.step?.[0]?.now) != null;

/** Without those that can't be drawn. */
export function renderableProducts(products: ProductCard[] | undefined): ProductCard[] {
  return products?.filter(isRenderable) ?? [];
}
