import { PageData } from '../response-state';
import { ProductCard } from './product-card';

/** Calendar of the daily sign-ins in this week, and the customer's points. */
export interface AppSignInInfo {
  /** One entry for each day, in order. */
  appSignInfos?: AppSignInDay[];
  /** Key of the current day. The daily sign-in sends it back unchanged. */
  toDay?: number | string;
  customerPoints?: number;
}

export interface AppSignInDay {
  /** Whether the customer has signed in on this day. */
  sigin?: boolean;
  points: number;
}

/** Tasks for points that the customer has completed. Missing flags count as not completed. */
export interface PointTaskStatus {
  isSale?: boolean;
  isNewProduct?: boolean;
  isSearchProduct?: boolean;
  isWishlist?: boolean;
  isAddCart?: boolean;
  isShare?: boolean;
  isPlaceOrder?: boolean;
  /** If true, the sales page is the list of promotions, not the clearance. */
  isPromotion?: boolean;
}

/** Inspiration project, as shown on a card. */
export interface InspirationProject {
  id: number;
  mainImage?: string;
  proName?: string;
  /** Name in the customer's language. */
  proNameLocal?: string;
  updateTime?: string;
  /** Whether the customer has saved it. */
  customerLike?: boolean;
  likeCount?: number;
}

export type InspirationProjects = PageData<InspirationProject>;

/** Details of a project: instructions, materials and tools. */
export interface InspirationProjectDetail {
  id?: number;
  project?: InspirationProjectInfo;
  pics?: { picPath?: string }[];
  /** URL of the instructions, a PDF file. */
  pdfDownLoadUrl?: string;
  relatedProjects?: InspirationProjectRef[];
  viewsProjects?: InspirationProjectRef[];
  /** Materials. */
  myprods?: InspirationProduct[];
  tools?: InspirationProduct[];
}

export interface InspirationProjectInfo {
  id: number;
  /** In English. */
  level?: string;
  /** Minutes. */
  craftTime?: number;
  ocassionLocal?: string;
  customerLike?: boolean;
  likeCount?: number;
  shareUrl?: string;
}

/** Link to another project on the page of a project. */
export interface InspirationProjectRef {
  proId: number;
  proNameLocal?: string;
  mainPicPath?: string;
  updateTimeLocal?: string;
  customerLike?: boolean;
  likeCount?: number;
}

/** Product that is used in a project or a video. */
export interface InspirationProduct extends ProductCard {
  /** Number of packages that are needed. */
  qty?: number;
  /** False if the product is optional. */
  checked?: boolean;
}

/** Video, as shown on a card. */
export interface InspirationVideo {
  id: number;
  /** URL of the cover picture. */
  img?: string;
  title?: string;
  /** URL of the web page with the video. */
  url?: string;
  /** For `VideoType.Red`, the details come from another endpoint. */
  type?: number;
  createTime?: string;
  /** True or a number if the customer has saved it. */
  isFavorited?: boolean | number;
  likeCount?: number;
}

export enum VideoType {
  Red = 4,
}

/** All videos of the shop. Lists may be missing. */
export interface InspirationVideos {
  creativeTutorialsList?: InspirationVideo[];
  howToUserList?: InspirationVideo[];
  redVideoList?: InspirationVideo[];
}

export interface InspirationVideoDetail {
  url?: string;
  title?: string;
  author?: string;
  createTime?: string;
  /** Products of a video of the type `VideoType.Red`. */
  redProducts?: InspirationProduct[];
  /** Products of all other videos. */
  materialsProducts?: InspirationProduct[];
  toolsProducts?: InspirationProduct[];
  /** Shown if the other lists are empty. */
  products?: InspirationProduct[];
}

/** List page of the customer's saved projects or videos. */
export interface SavedInspirationList {
  /** 0 for success. */
  state: number;
  data?: SavedInspiration[];
  page?: { pageSize: number; totalRowCount: number };
}

/** Saved project or saved video, with its products. */
export interface SavedInspiration {
  inspirProject?: InspirationProject;
  videoVo?: InspirationVideo;
  vos?: ProductCard[];
  /** If true, the entry has no button to buy all products. */
  allDisplay?: boolean;
}
