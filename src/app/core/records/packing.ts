/** The customer's request to repack a cart line, and its fee. */
export interface FeeJson {
  /** Number of the repacking type, 0 for none. */
  type: number;
  /** Whether the fee could be estimated. Undefined before the first estimate. */
  sure?: boolean | null;
  /** The customer's note. */
  msg?: string;
  /** Size of one pack, in the unit of the type. */
  num?: number;
  /** Price of one pack in US dollars. */
  fee?: number;
  /** Number of packs. */
  packQty?: number;
  /** Price of all packs in US dollars. */
  total?: number;
}

/** Data of a cart line for the estimate of its packing fee. */
export interface PackingFeeInfo {
  cartItemId: number;
  /** Number of ordered packages. */
  qty: number;
  /** Unit of the package in the customer's language, and as an English code. */
  unit: string;
  unitEn?: string;
  /** Units in a package. */
  unitQty: number;
  /** Whether the product is engraved with a text of the customer. */
  isLettering?: boolean;
  /** Categories of the product, the top level first. */
  category1?: number;
  category2?: number;
  category3?: number;
  /** Weight of one package in grams. */
  weight: number;
  /** Contents of one package, in the unit in which goods of this category are repacked. */
  processingNumberC3?: number;
  processingUnitC3?: string;
  processingUnitC3lang?: string;
  feeJson?: FeeJson | null;
}
