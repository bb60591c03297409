import { ProductCard } from '../core/records/product-card';

/** A product card, or a record that contains one. */
export type CardRecord = ProductCard | { info: ProductCard } | { appProduct: ProductCard };

export function cardOf(record: CardRecord): ProductCard {
  if ('info' in record && record.info?.base) return record.info;
  return 'appProduct' in record ? record.appProduct : (record as ProductCard);
}

/** Whether the product has the data that a card needs. */
export const isRenderable = (card: ProductCard | undefined): boolean =>
  !!card?.base && (card.price?.now ?? card.price?.step?.[0]?.now) != null;

/** As `isRenderable()`, but also true for a product that is no longer sold, which may lack a price. */
export const isRenderableOrUnsold = (card: ProductCard | undefined): boolean =>
  isRenderable(card) || (!!card?.price && card.base?.display === false);

export function renderableProducts(products: ProductCard[] | undefined): ProductCard[] {
  return products?.filter(isRenderable) ?? [];
}
