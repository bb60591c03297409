import { PageData } from '../response-state';
import { ProductCard } from './product-card';

/** Response to a search by a photo. All pictures are Base64 texts. */
export interface ImageSearchResult {
  page: PageData<ProductCard>;
  /** The server's name for the picture. */
  imageName: string;
  content: string;
  searchGraphMatch: SearchGraphMatch;
}

export interface SearchGraphMatch {
  /** Objects detected in the picture. */
  imageSearchInfoList: ImageSearchInfo[];
  /** Segments of the picture, as a list or by their index. A search for one sends its index. */
  segmentationImage: string[] | Record<number, string>;
  /** Name of the picture, sent with the index of a segment. */
  hostGraphImgName: string;
}

export interface ImageSearchInfo {
  key: string;
  imageName: string;
  content: string;
}
