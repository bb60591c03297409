import { PageData } from '../response-state';
import { ProductCard } from './product-card';

/** What a photo search found. All pictures are Base64 texts. */
export interface ImageSearchResult {
  page: PageData<ProductCard>;
  /** The server's name of the searched picture. */
  imageName: string;
  content: string;
  searchGraphMatch: SearchGraphMatch;
}

export interface SearchGraphMatch {
  /** Objects detected in the picture. */
  imageSearchInfoList: ImageSearchInfo[];
  /** Segments of the picture, searched by their index. */
  segmentationImage: string[];
  /** Picture name to send together with a segment's index. */
  hostGraphImgName: string;
}

export interface ImageSearchInfo {
  key: string;
  imageName: string;
  content: string;
}
