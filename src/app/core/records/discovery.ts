import { PageData } from '../response-state';
import { ProductCard } from './product-card';

/** The week's calendar and what the customer has earned. */
export interface AppSignInInfo {
  /** In the order of the days. */
  appSignInfos?: AppSignInDay[];
  /** Names the current day; signing in sends it back as it came. */
  toDay?: number | string;
  customerPoints?: number;
}

export interface AppSignInDay {
  /** The customer signed in on this day. */
  sigin?: boolean;
  points: number;
}

/** What the customer has done for points. An absent flag counts as still to do. */
export interface PointTaskStatus {
  isSale?: boolean;
  isNewProduct?: boolean;
  isSearchProduct?: boolean;
  isWishlist?: boolean;
  isAddCart?: boolean;
  isShare?: boolean;
  isPlaceOrder?: boolean;
  /** The sales page is the list of promotions instead of the clearance. */
  isPromotion?: boolean;
}

/** A project on a card. */
export interface InspirationProject {
  id: number;
  mainImage?: string;
  proName?: string;
  /** In the customer's language. */
  proNameLocal?: string;
  updateTime?: string;
  /** The customer has saved it. */
  customerLike?: boolean;
  likeCount?: number;
}

export type InspirationProjects = PageData<InspirationProject>;

/** What it takes to make one thing. */
export interface InspirationProjectDetail {
  id?: number;
  project?: InspirationProjectInfo;
  pics?: { picPath?: string }[];
  /** Instructions as a PDF file. */
  pdfDownLoadUrl?: string;
  relatedProjects?: InspirationProjectRef[];
  viewsProjects?: InspirationProjectRef[];
  /** The materials. */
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

/** Another project, as the page of one names it. */
export interface InspirationProjectRef {
  proId: number;
  proNameLocal?: string;
  mainPicPath?: string;
  updateTimeLocal?: string;
  customerLike?: boolean;
  likeCount?: number;
}

/** A product that a project or a video uses. */
export interface InspirationProduct extends ProductCard {
  /** As many packages as it takes. */
  qty?: number;
  /** False for what is not needed in any case. */
  checked?: boolean;
}

/** A video on a card. */
export interface InspirationVideo {
  id: number;
  /** The cover. */
  img?: string;
  title?: string;
  /** Where it plays on the web. */
  url?: string;
  /** `VideoType.Red` has details of its own kind. */
  type?: number;
  createTime?: string;
  /** Set, true or a number, when the customer has saved it. */
  isFavorited?: boolean | number;
  likeCount?: number;
}

export enum VideoType {
  Red = 4,
}

/** All videos of the shop; a list may be missing. */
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
  /** Of a red video. */
  redProducts?: InspirationProduct[];
  /** Of all others. */
  materialsProducts?: InspirationProduct[];
  toolsProducts?: InspirationProduct[];
  /** Stands in for the lists above when they are empty. */
  products?: InspirationProduct[];
}

/** One page of what the customer has saved. */
export interface SavedInspirationList {
  /** 0 for success. */
  state: number;
  data?: SavedInspiration[];
  page?: { pageSize: number; totalRowCount: number };
}

/** A saved project or a saved video, with what it uses. */
export interface SavedInspiration {
  inspirProject?: InspirationProject;
  videoVo?: InspirationVideo;
  vos?: ProductCard[];
  /** Offers nothing to buy at once. */
  allDisplay?: boolean;
}
