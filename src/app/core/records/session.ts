/** A currency as the server lists it. Amounts travel in US dollars and are multiplied by `rate` for display. */
export interface Currency {
  id: number;
  code: string;
  name: string;
  rate: number;
  /** Shown before an amount. */
  sign: string;
  /** Decimals shown. */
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
  rating?: CustomerRating;
  credit?: number;
}

/** A notice of the shop, shown by the banner on the pages whose codes `position` lists. */
export interface GlobalNotice {
  /** "-1" for every page, else page codes framed by commas: ",0,2,". */
  position?: string;
  title: string;
  /** HTML. */
  contents: string;
}
