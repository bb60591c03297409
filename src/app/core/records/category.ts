/** Category as returned by the category endpoints. */
export interface CategoryItem {
  id: number;
  /** HTML. */
  name: string;
  /** Null for a root category. */
  parentId: number | null;
  /** 0: the category has subcategories. */
  ifLeaf: number;
  /** For a root category: file of its banner below `image/category/<lang>/`. For other levels: URL of the picture. */
  imageUrl: string;
  catUrl?: string;
  catProductListUrl?: string;
}

/** Option of the category filter of the cart, wish lists and account lists. */
export interface CatFilterOption {
  id: number;
  name: string;
  /** 2: second-level category, shown indented. */
  lv: number;
}

/** Subcategories by the id of their parent. */
export type CategoryTree = Record<string, CategoryItem[]>;
