import { ProductBase } from '../../core/records/product-card';

/** Returns the unit of a price, such as "100 pcs". */
export const unitText = ({ unitQty, unit }: Partial<Pick<ProductBase, 'unitQty' | 'unit'>>): string =>
  [unitQty, unit].filter((part) => part != null).join(' ');
