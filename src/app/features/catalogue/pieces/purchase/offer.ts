import { ProductDetailResult, ProductVariants, PromotionState } from '../../../../core/records/product-detail';

/** A product as the customer can buy it. Until the shop has answered it may be no more than the card of a list. */
export type Offer = ProductDetailResult &
  PromotionState &
  Partial<ProductVariants> & {
    originalImges: string[];
  };

/** The large pictures. Of a product without any the small ones are shown, or that of its card. */
export const picturesOf = ({ product, images, originalImges }: ProductDetailResult): string[] =>
  [originalImges, images].find((pictures) => pictures?.length) ?? [product.bigImg ?? product.base.image];

/** Ways in which variants differ, each a row of choices. */
export type VariantRow = 'collectives' | 'pwSpecs' | 'packingWay' | 'packageProducts';
