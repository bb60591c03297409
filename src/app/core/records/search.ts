import { ProductCard } from './product-card';

/** Suggestions before the customer has typed a keyword. */
export interface InitialSearchSuggestions {
  topKeywords?: string[];
  /** Keywords for the season. */
  holidayKeywords?: string[];
  /** Popular categories in the customer's country. */
  countryHotCategory?: HotCategory[];
}

export interface HotCategory {
  id: number;
  name: string;
  /** HTML: the name, with the typed text in bold. */
  colorName?: string;
}

export interface Suggestion {
  /** Suggested keyword. */
  keyword: string;
  /** HTML: the keyword, with the typed text in bold. */
  hlight: string;
}

export interface BoughtTips {
  /** Number of the request, to detect outdated responses. */
  reqNum: number;
  appProducts?: ProductCard[];
}
