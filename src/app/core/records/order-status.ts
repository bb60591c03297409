/** How far an order has come. Orders carry the name, filters the code. */
export enum OrderStatus {
  /** Only in filters. */
  All = 0,
  /** Waits for its payment. */
  Pending = 1,
  Preparing = 2,
  Prepared = 4,
  Packing = 5,
  Sent = 6,
  /** The customer has it. */
  Finished = 8,
  /** Only in filters: orders that the customer may review. */
  Review = 9,
  Cancelled = 10,
}
