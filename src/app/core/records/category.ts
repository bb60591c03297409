/** A category as the category endpoints list it. */
export interface CategoryItem {
  id: number;
  /** HTML. */
  name: string;
  /** Null for a root. */
  parentId: number | null;
  /** 0: it has sub-categories. */
  ifLeaf: number;
  /** A root's banner: a file below `image/category/<lang>/`. For other levels the address of the tile's picture. */
  imageUrl: string;
  catUrl?: string;
  catProductListUrl?: string;
}

/** A choice of the category filter of carts, wish lists and account lists. */
export interface CatFilterOption {
  id: number;
  name: string;
  /** 2 for a second-level category, shown indented. */
  lv: number;
}

/** What stands below each category, by its id. */
export type CategoryTree = Record<string, CategoryItem[]>;
