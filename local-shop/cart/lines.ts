export interface CartLine {
  id: number;
  productId: number;
  qty: number;
  /** Percent of the full price that the product cost when it was added. */
  percentWhenAdded?: number;
  packing?: Packing;
}

export interface Packing {
  type: number;
  num?: number;
  msg?: string;
}

/** The free gift in a cart. It is stored separately from the lines. */
export interface GiftLine {
  id: number;
  productId: number;
  activityId: number;
}
