import { ProductCard } from './product-card';

/** Response of `product/newDetail`: the data that the page shows first. */
export interface ProductDetailResult {
  product: ProductCard;
  /** Small pictures, in the same order as the large ones. */
  images?: string[];
  /** Large pictures. The misspelling is the server's. */
  originalImges?: string[];
  /** Whether the product must not be shown in the customer's country. */
  countryEmbargoProduct?: boolean;
}

/** Variants of a product, in one list for each property in which they differ. */
export interface ProductVariants {
  /** Whether colours are shown as text, not as pictures. */
  showColor?: boolean;
  /** Variants in other colours. */
  collectives: ColorVariant[];
  /** Variants in other packings. */
  packingWay: PackingWayVariant[];
  /** Variants that differ in another option. */
  pwSpecs: OptionVariant[];
  /** Undefined if there is only one package size. */
  packageProducts?: ProductCard[];
}

/** Response of `product/componentProducts`. */
export type ComponentProductsResult = ProductVariants;

export interface ColorVariant {
  productId: number;
  /** Name of the colour, untranslated. */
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

/** Discount on the whole order from a minimum number of pieces. */
export interface BatchWholeOffPromote {
  discount: number;
  startBatch: number;
}

/** Current promotion, for the quick view and the product page. */
export interface PromotionState {
  /** Name of the customer's VIP level, untranslated. */
  rating?: string;
  /** Whether the product is on clearance. */
  closeOut?: boolean;
  /** 19: without an end date. */
  promoteType?: number;
  /** Seconds until the promotion ends. */
  promoteSeconds?: number;
  batchWholeOffPromote?: BatchWholeOffPromote;
}

/** Response of `product/smallDetail`, for the quick view. */
export interface SmallDetailResult extends ProductVariants, PromotionState {
  product: ProductCard;
  images?: string[];
  originalImges?: string[];
  jeMinBatchQty?: number;
  sellTip?: string;
}

/** Response of `product/newDetailOther`. */
export interface ProductDetailOtherResult extends ProductVariants, PromotionState {
  product?: { totalReview?: number; minOrder?: number };
  /** Replaces the requested product, which was removed from the shop. */
  repeatProduct?: ProductCard;
  productSpecification?: ProductSpecification;
  /** List that is shown instead of the table of properties for premium products in English. */
  amazonDescList?: string[];
  /** Whether the customer can still request a notice when the product is back in stock. */
  needStockNotice: boolean;
  /** Prices by VIP level. */
  prprices?: RatingPrice[];
  featuredReviews?: FeaturedReview[];
  productQuestions?: ProductQuestion[];
  descImages?: string[];
  /** Whether pre-orders take long. */
  readyTime?: boolean;
  /** Whether the customer can't choose the colour. */
  randomColor?: boolean;
  videoUrl?: string;
  /** Place of the video. 1: gallery, 2: description, 3: both. */
  videoLocation?: number;
  /** HTML. */
  description?: string;
  /** URL of the product on the shop's web site. */
  url: string;
  supplierInfo?: { title: string; image: string };
  supplierProducts?: ProductCard[];
}

/** Response of `product/newDetailData`: recommended products. */
export interface ProductDetailDataResult {
  similarProducts: ProductCard[];
  recentlyVieweds: ProductCard[];
  closeoutProducts: ProductCard[];
  alsoBoughtProducts: ProductCard[];
  hotSellProducts: ProductCard[];
  specialProducts: ProductCard[];
  categoryNewProducts: ProductCard[];
}

/** Response of `product/newDetailOtherData`. */
export interface ProductDetailOtherDataResult {
  /** Delivery times to choose from. */
  deliveryNames: DeliveryTimeOption[];
  /** Customers' photos of things that they have made with the product. */
  productImages: CustomerImage[];
  shippingDiscounts: ShippingDiscountRule[];
  /** Rank of the product among the best sellers of its category. The misspelling is the server's. */
  sellRaking?: number;
  /** Name of the category to which `sellRaking` refers. */
  showCategoryName?: string;
  /** Parts of the HTML description. */
  tagText?: string[];
}

/** HTML texts. Missing ones are not shown. */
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

/** Price for customers of one VIP level. */
export interface RatingPrice {
  ratingName: string;
  salePrice: number;
  /** In percent. */
  offDiscount: number;
}

export interface DeliveryTimeOption {
  /** Working days, such as "7-12". */
  receiveDays: string;
  freeDuty?: boolean;
}

/** Conditions of a shipping discount. Any other number: a minimum amount of the order. */
export enum FreightType {
  ByQuantity = 1,
  Vip = 10,
}

/** Shipping discount. Amounts are in US dollars. */
export interface ShippingDiscountRule {
  /** Any other value means a discount by the amount of the order. */
  freightType: FreightType | number;
  /** Discount as a fraction. 1 is free shipping. */
  reBate?: number;
  /** Additional discount for the customer's VIP level, or the whole VIP discount, in percent. */
  vipRebate?: number;
  /** Required VIP level. */
  vipRatingId?: number;
  /** Minimum quantity of the order. */
  miniBatch?: number;
  /** Minimum amount of the order. */
  miniMum?: number;
  /** Minimum weight, perhaps with its unit. */
  minWeight?: number | string;
  fee?: number;
  /** Weight limit in kg, 0 for none. */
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

/** Customer's photo of things that they have made. */
export interface CustomerImage {
  id: number;
  imageName: string;
  bigImageName: string;
  customerName?: string;
  likeCount: number;
  /** Whether this customer likes the photo. */
  isMyLike: boolean;
}

/** Response of the size guide for rings. */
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
