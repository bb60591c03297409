/** Answer of adding a product to the cart. */
export interface AddToCartResult {
  res: { state: number };
  /** Lines in the cart after the add. */
  cartCount?: number;
  /** The cart line that was added or increased. */
  id?: number;
  /** A visitor id to keep, when the server issued one. */
  cartCustomerId?: number;
  showDelayTip?: boolean;
  stock?: number;
  /** Units of this product that the cart holds already. */
  reCartProductQty?: number;
  /** Units in the cart. */
  productItems?: number;
  /** In US dollars. */
  shoppingCartTotalAmount?: number;
  batchDiscount?: number;
}
