import { ProductDetailResult, ProductVariants, PromotionState } from '../../../../core/records/product-detail';

/** A product as the customer can buy it. Until the shop has answered it may be no more than the card of a list. */
export type Offer = ProductDetailResult & PromotionState & Partial<ProductVariants>;

/** Ways in which variants differ, each a row of choices. */
export type VariantRow = 'collectives' | 'pwSpecs' | 'packingWay' | 'packageProducts';
