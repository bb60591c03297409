import { CartLine } from '../../core/records/cart';
import { ProductBase, ProductPrice } from '../../core/records/product-card';
import { getCurrentPriceStep } from '../price/price-rules';

/**
 * A line of the cart is the customer's own: it counts and is ordered, so it is in sight also when the shop says nothing of its
 * product. Then it is an "Item" without an id, and nothing can lead to its page. One whose price is missing shows none.
 */
export function fillMissingProduct(line: CartLine): CartLine {
  const base = line.base ?? ({ name: 'Item'.zvtranslate() } as ProductBase);
  const price = line.price ?? ({} as ProductPrice);
  const now = price.now ?? getCurrentPriceStep({ base, price }, line.qty)?.now;
  return { ...line, base, price: { ...price, now: now as number } };
}
