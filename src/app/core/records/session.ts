/** Currency, as the server sends it. Amounts are transferred in US dollars and multiplied by `rate` for display. */
export interface Currency {
  id: number;
  code: string;
  name: string;
  rate: number;
  /** Shown before an amount. */
  sign: string;
  /** Number of decimals. */
  scale: number;
}

export interface CustomerRating {
  /** VIP level, 0 for none. */
  id: number;
  name: string;
  /** Price multiplier: 0.95 is 5 % off. */
  discount: number;
}

export interface Customer {
  id: number;
  firstName: string;
  lastName: string;
  email: string;
  /** The customer's VIP level. */
  rating?: CustomerRating;
  credit?: number;
}

/** Notice of the shop, shown in a banner on the pages whose codes are in `position`. */
export interface GlobalNotice {
  /** "-1" for all pages, otherwise page codes between commas: ",0,2,". */
  position?: string;
  title: string;
  /** HTML. */
  contents: string;
}
