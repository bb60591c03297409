import { OrderItemKindCounts } from '../../../core/records/order';

export const ALL = 'All Items';
export const PRE_ORDER = 'Pre-Order Items';

const CANCELLED = 'Cancelled';

/** The shop knows the kinds by their labels, but for one: "Cancel" at the foot of a sheet would close it. */
export const kindForShop = (kind: string): string => (kind === CANCELLED ? 'Cancel' : kind);

/** The kinds among an order's items. */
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
    [CANCELLED, counts.canceled ?? 0],
  ];
  return [ALL, ...kinds.filter(([, items]) => items > 0).map(([label]) => label)];
}
