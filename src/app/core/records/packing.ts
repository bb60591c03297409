/** How a customer wants one line of the cart packed. */
export interface FeeJson {
  /** Number of the repacking type, 0 for none. */
  type: number;
  /** The shop could price it. Absent when it never tried. */
  sure?: boolean | null;
  /** The customer's own words. */
  msg?: string;
  /** Size of one pack, in the unit of the type. */
  num?: number;
  /** US dollars for one pack. */
  fee?: number;
  packQty?: number;
  /** US dollars for all packs. */
  total?: number;
}

/** What the shop knows about packing one line of the cart. */
export interface PackingFeeInfo {
  cartItemId: number;
  /** Packages ordered. */
  qty: number;
  /** Unit of the package in the customer's language, and as an English code. */
  unit: string;
  unitEn?: string;
  /** Units in a package. */
  unitQty: number;
  /** Engraved to order: the customer says what. */
  isLettering?: boolean;
  /** Categories of the product, from the top. */
  category1?: number;
  category2?: number;
  category3?: number;
  /** Grams of one package. */
  weight: number;
  /** The same package in the unit in which the shop packs goods of this category. */
  processingNumberC3?: number;
  processingUnitC3?: string;
  processingUnitC3lang?: string;
  feeJson?: FeeJson | null;
}
