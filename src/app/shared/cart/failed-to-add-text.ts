import { translate } from '../../core/i18n/translate';
import { ProductCard } from '../../core/records/product-card';

const MAX_NAMES = 3;

/** Returns the translated message that these products were not added, with the names of the first `MAX_NAMES`. */
export function failedToAddText(products: ProductCard[]): string {
  const names = products.slice(0, MAX_NAMES).map(({ base }) => base.name);
  const lines = products.length > MAX_NAMES ? [...names, '…'] : names;
  return [translate('Failed to Add Product to Cart') + ':', ...lines].join('\n');
}
