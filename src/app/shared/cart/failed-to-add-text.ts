import { translate } from '../../core/i18n/translate';
import { ProductCard } from '../../core/records/product-card';

/** So many names fit on a screen. */
const MAX_NAMES = 3;

/** Names the products that the cart did not take. */
export function failedToAddText(products: ProductCard[]): string {
  const names = products.slice(0, MAX_NAMES).map(({ base }) => base.name);
  const lines = products.length > MAX_NAMES ? [...names, '…'] : names;
  return [translate('Failed to Add Product to Cart') + ':', ...lines].join('\n');
}
