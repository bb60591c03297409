import { ProductDetailResult, ProductVariants, PromotionState } from '../../../../core/records/product-detail';

/** A product as the customer can buy it. Until the shop has answered it may be no more than the card of a list. */
export type Offer = ProductDetailResult &
  PromotionState &
  Partial<ProductVariants> &
  Timed & {
    originalImges: string[];
  };

interface Timed {
  /** When the promotion ends, by this phone's clock. */
  promotionEnd?: number;
}

/** The shop only tells how many seconds a promotion has left: they run from the moment when it says so. */
export const withPromotionEnd = <T extends PromotionState>(answer: T): T & Timed => {
  const { promoteSeconds = 0 } = answer;
  return { ...answer, promotionEnd: promoteSeconds > 0 ? Date.now() + promoteSeconds * 1000 : undefined };
};

/** The large pictures. Of a product without any the small ones are shown, or that of its card. */
export const picturesOf = ({ product, images, originalImges }: ProductDetailResult): string[] =>
  [originalImges, images].find((pictures) => pictures?.length) ?? [product.bigImg ?? product.base.image];

/** Ways in which variants differ, each a row of choices. */
export type VariantRow = 'collectives' | 'pwSpecs' | 'packingWay' | 'packageProducts';
