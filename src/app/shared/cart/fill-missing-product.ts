import { CartLine } from '../../core/records/cart';
import { ProductBase, ProductPrice } from '../../core/records/product-card';
import { getCurrentPriceStep } from '../price/price-rules';

/**
 * Returns a copy of a cart line, completed if the server has sent no product data: the line is ordered like any other. It is
 * then shown as "Item", without a link to a product page, and without a price if that is missing.
 */
export function fillMissingProduct(line: CartLine): CartLine {
  const base = line.base ?? ({ name: 'Item'.zvtranslate() } as ProductBase);
  const price = line.price ?? ({} as ProductPrice);
  const now = price.now ?? getCurrentPriceStep({ base, price }, line.qty)?.now;
  return { ...line, base, price: { ...price, now: now as number } };
}
