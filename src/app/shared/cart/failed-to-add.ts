import { translate } from '../../core/i18n/translate';
import { ProductCard } from '../../core/records/product-card';

/** So many names fit on a screen. */
const MOST = 3;

/** Names the products that the cart did not take. */
export function failedToAdd(products: ProductCard[]): string {
  const names = products.slice(0, MOST).map(({ base }) => base.name);
  const lines = products.length > MOST ? [...names, '…'] : names;
  return [translate('Failed to Add Product to Cart') + ':', ...lines].join('\n');
}
