import { CartLine } from '../../core/records/cart';
import { ProductBase, ProductPrice } from '../../core/records/product-card';
import { getCurrentPriceStep } from '../price/price-rules';

/**
 * Completes a cart line for which the server has sent no product data, since it is ordered like any other. Returns a copy
 * with the name "Item", and with the price for its quantity, if there are price tiers.
 */
export function fillMissingProduct(line: CartLine): CartLine {
  const base = line.base ?? ({ name: 'Item'.zvtranslate() } as ProductBase);
  const price = line.price ?? ({} as ProductPrice);
  const now = price.now ?? getCurrentPriceStep({ base, price }, line.qty)?.now;
  return { ...line, base, price: { ...price, now: now as number } };
}
