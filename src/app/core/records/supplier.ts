import { PageData } from '../response-state';
import { ProductCard } from './product-card';

export interface SupplierInfo {
  supplierId: number;
  /** HTML. */
  supplierName: string;
  /** Rank of the supplier, from 0. */
  num?: number;
  entryImg: string;
  /** HTML. */
  descriptionContent?: string;
  productCount: number;
  /** Items sold in three months. */
  disSales: number;
  averageStar: number;
  starCount?: number;
  likes?: number;
  /** Whether the supplier is a favourite of the customer. */
  showFavorite?: boolean;
  products?: ProductCard[];
}

/** Ranking of the suppliers, and the banner above it. */
export interface BrandListResult {
  supplierInfo: SupplierRankingBanner;
  data: PageData<SupplierInfo>;
}

export interface SupplierRankingBanner {
  image: string;
  /** HTML. */
  title: string;
  /** HTML. */
  description: string;
}
