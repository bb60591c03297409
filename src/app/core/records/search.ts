import { ProductCard } from './product-card';

/** What the search offers before anything is typed. */
export interface InitialSearchSuggestions {
  topKeywords?: string[];
  /** What the season asks for. */
  holidayKeywords?: string[];
  /** What customers of the same country look at. */
  countryHotCategory?: HotCategory[];
}

export interface HotCategory {
  id: number;
  name: string;
  /** HTML: the name with what matches a typed text in bold. */
  colorName?: string;
}

export interface Suggestion {
  /** What to search for. */
  keyword: string;
  /** HTML: the same with what was typed in bold. */
  hlight: string;
}

export interface BoughtTips {
  /** The number of the request. */
  reqNum: number;
  appProducts?: ProductCard[];
}
