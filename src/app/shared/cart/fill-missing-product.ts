import { CartLine } from '../../core/records/cart';
import { ProductBase, ProductPrice } from '../../core/records/product-card';
import { getCurrentPriceStep } from '../price/price-rules';

/** Returns a copy of a cart line with defaults for missing product data, since such a line is ordered like any other. */
export function fillMissingProduct(line: CartLine): CartLine {
  const base = line.base ?? ({ name: 'Item'.zvtranslate() } as ProductBase);
  const price = line.price ?? ({} as ProductPrice);
  const now = price.now ?? getCurrentPriceStep({ base, price }, line.qty)?.now;
  return { ...line, base, price: { ...price, now: now as number } };
}
