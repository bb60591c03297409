import { OrderItemKindCounts } from '../../../core/records/order';

export const ALL = 'All Items';
export const PRE_ORDER = 'Pre-Order Items';

/** The kinds among an order's items. The shop knows them by these labels. */
export function itemKinds(counts: OrderItemKindCounts): string[] {
  const { NORMAL = 0, PROMOTION = 0, CLOSEOUT = 0, PREORDER = 0, FreightExcludeProduct = 0 } = counts;
  const kinds: [label: string, items: number][] = [
    // alone they are all items
    ['Regular items', PROMOTION || CLOSEOUT ? NORMAL : 0],
    ['Promotion Items', PROMOTION],
    ['Big Sale items', CLOSEOUT],
    [PRE_ORDER, PREORDER],
    ['No Shipping Discount', FreightExcludeProduct],
    ['Back Order', counts.backOrder ?? 0],
    ['Cancel', counts.canceled ?? 0],
  ];
  return [ALL, ...kinds.filter(([, items]) => items > 0).map(([label]) => label)];
}
