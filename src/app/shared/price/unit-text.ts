import { ProductBase } from '../../core/records/product-card';

/** What a price is for, as far as the shop says it: "100 pcs". */
export const unitText = ({ unitQty, unit }: Partial<Pick<ProductBase, 'unitQty' | 'unit'>>): string =>
  [unitQty, unit].filter((part) => part != null).join(' ');
