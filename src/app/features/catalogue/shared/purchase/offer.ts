import { ProductDetailResult, ProductVariants, PromotionState } from '../../../../core/records/product-detail';

/** A product with its variants and prices. Until the server has responded, it may only contain the data of a card. */
export type Offer = ProductDetailResult &
  PromotionState &
  Partial<ProductVariants> &
  TimedPromotion & {
    /** URLs of the large pictures. */
    originalImges: string[];
  };

interface TimedPromotion {
  /** End of the promotion by the clock of the phone, in milliseconds since 1970. */
  promotionEnd?: number;
}

/** Returns the response with `promotionEnd`. The server only sends the remaining seconds. */
export const withPromotionEnd = <T extends PromotionState>(response: T): T & TimedPromotion => {
  const { promoteSeconds = 0 } = response;
  return { ...response, promotionEnd: promoteSeconds > 0 ? Date.now() + promoteSeconds * 1000 : undefined };
};

/** Returns the large pictures. If they are missing, returns the small pictures or that of the card. */
export const picturesOf = ({ product, images, originalImges }: ProductDetailResult): string[] =>
  [originalImges, images].find((pictures) => pictures?.length) ?? [product.bigImg ?? product.base.image];

/** Rows of variants, named after their fields in the response: colours, options, packings and package sizes. */
export type VariantRowName = 'collectives' | 'pwSpecs' | 'packingWay' | 'packageProducts';
