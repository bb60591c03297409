/** Status of an order. Orders contain the name, filters the number. */
export enum OrderStatus {
  /** Only in filters. */
  All = 0,
  /** Not paid yet. */
  Pending = 1,
  Preparing = 2,
  Prepared = 4,
  Packing = 5,
  Sent = 6,
  /** Received by the customer. */
  Finished = 8,
  /** Only in filters: orders that the customer can review. */
  Review = 9,
  Cancelled = 10,
}
