import { ProductCard } from './product-card';

/** Answer of `product/newDetail`: what the page shows first. */
export interface ProductDetailResult {
  product: ProductCard;
  /** Small pictures, in the order of the big ones. */
  images?: string[];
  /** Big pictures; the server spells it so. */
  originalImges?: string[];
  /** May not be shown in the customer's country. */
  countryEmbargoProduct?: boolean;
}

/** The variants of a product, one row for each way in which they differ. */
export interface ProductVariants {
  /** Colours are shown as text instead of pictures. */
  showColor?: boolean;
  collectives: ColorVariant[];
  packingWay: PackingWayVariant[];
  pwSpecs: OptionVariant[];
  /** Absent when there is one package size only. */
  packageProducts?: ProductCard[];
}

/** Answer of `product/componentProducts`. */
export type ComponentProductsResult = ProductVariants;

export interface ColorVariant {
  productId: number;
  /** The colour's name, a dictionary key. */
  showColor: string;
  imageUrl: string;
}

export interface PackingWayVariant {
  productId: number;
  imageUrl: string;
}

export interface OptionVariant {
  productId: number;
  specName: string;
}

/** A discount on the whole order from a number of pieces on. */
export interface BatchWholeOffPromote {
  discount: number;
  startBatch: number;
}

/** What quick view and product page know of the running promotion. */
export interface PromotionState {
  /** Name of the customer's VIP level, a dictionary key. */
  rating?: string;
  closeOut?: boolean;
  /** 19 has no end. */
  promoteType?: number;
  promoteSeconds?: number;
  batchWholeOffPromote?: BatchWholeOffPromote;
}

/** Answer of `product/smallDetail`, for the quick view. */
export interface SmallDetailResult extends ProductVariants, PromotionState {
  product: ProductCard;
  images?: string[];
  originalImges?: string[];
  jeMinBatchQty?: number;
  sellTip?: string;
}

/** Answer of `product/newDetailOther`. */
export interface ProductDetailOtherResult extends ProductVariants, PromotionState {
  product?: { totalReview?: number; minOrder?: number };
  /** Takes the place of the removed product that was asked for. */
  repeatProduct?: ProductCard;
  productSpecification?: ProductSpecification;
  /** Bullets that replace the specification of premium products in English. */
  amazonDescList?: string[];
  /** The customer can still ask to be told when the product is back. */
  needStockNotice: boolean;
  prprices?: RatingPrice[];
  featuredReviews?: FeaturedReview[];
  productQuestions?: ProductQuestion[];
  descImages?: string[];
  /** Pre-orders take long. */
  readyTime?: boolean;
  randomColor?: boolean;
  videoUrl?: string;
  /** 1 in the gallery, 2 in the description, 3 in both. */
  videoLocation?: number;
  /** HTML. */
  description?: string;
  /** The product's page on the shop's web site. */
  url: string;
  supplierInfo?: { title: string; image: string };
  supplierProducts?: ProductCard[];
}

/** Answer of `product/newDetailData`: the strips of recommended products. */
export interface ProductDetailDataResult {
  similarProducts: ProductCard[];
  recentlyVieweds: ProductCard[];
  closeoutProducts: ProductCard[];
  alsoBoughtProducts: ProductCard[];
  hotSellProducts: ProductCard[];
  specialProducts: ProductCard[];
  categoryNewProducts: ProductCard[];
}

/** Answer of `product/newDetailOtherData`. */
export interface ProductDetailOtherDataResult {
  deliveryNames: DeliveryTimeOption[];
  productImages: CustomerImage[];
  shippingDiscounts: ShippingDiscountRule[];
  /** Best-seller rank in its category; the server spells it so. */
  sellRaking?: number;
  showCategoryName?: string;
  /** Pieces of HTML that make up the rich description. */
  tagText?: string[];
}

/** HTML texts; the absent ones are not shown. */
export interface ProductSpecification {
  size?: string;
  /** The size in English, for the size guide. */
  sizeEn?: string;
  material?: string;
  origin?: string;
  seedBeadsColor?: string;
  color?: string;
  metalColor?: string;
  rhinestoneColor?: string;
  platedColor?: string;
  austrianCrystalColor?: string;
  shape?: string;
  usage?: string;
  preciosaCrystalColor?: string;
  preciosaCrystalShape?: string;
  countryOfManufacture?: string;
  classification?: string;
  austrianCrystalShape?: string;
  sign?: string;
  pattern?: string;
  treatment?: string;
}

/** The price for the members of one VIP level. */
export interface RatingPrice {
  ratingName: string;
  salePrice: number;
  offDiscount: number;
}

export interface DeliveryTimeOption {
  /** Working days, such as "7-12". */
  receiveDays: string;
  freeDuty?: boolean;
}

export enum FreightType {
  ByQuantity = 1,
  Vip = 10,
}

/** A discount on shipping. Amounts are in US dollars. */
export interface ShippingDiscountRule {
  /** Any other value: by amount. */
  freightType: FreightType | number;
  /** The discount as a fraction; 1 is free shipping. */
  reBate?: number;
  /** Percent that the customer's VIP level adds, or the whole of a VIP discount. */
  vipRebate?: number;
  /** The VIP level that it takes. */
  vipRatingId?: number;
  /** Least quantity in an order. */
  miniBatch?: number;
  /** Least amount of an order. */
  miniMum?: number;
  /** With its unit. */
  minWeight?: number | string;
  fee?: number;
  /** In kg, 0 for none. */
  weightLimite?: number;
}

export interface FeaturedReview {
  fullName: string;
  orderId: string | number;
  addDate: string;
  qualityScore: number;
  shipmentScore: number;
  serviceScore: number;
  fullComment: string;
}

export interface ProductQuestion {
  question: string;
  customerName?: string;
  createDate: string;
  answer: string;
}

/** A customer's photo of what they made. */
export interface CustomerImage {
  id: number;
  imageName: string;
  bigImageName: string;
  customerName?: string;
  likeCount: number;
  isMyLike: boolean;
}

/** Answer of the size guide for rings. */
export interface RingSizeTable {
  inch: string;
  unit: string;
  otherInch: string;
  size0: string;
  size1: string;
  size2: string;
  size3: string;
  size4: string;
  size5: string;
}
