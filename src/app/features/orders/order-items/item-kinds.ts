import { OrderItemKindCounts } from '../../../core/records/order';

export const ALL_ITEMS = 'All Items';
export const PRE_ORDER = 'Pre-Order Items';

const CANCELLED = 'Cancelled';

/** Returns the server's name for a label. Only "Cancelled" differs: "Cancel" would look like a button to close the menu. */
export const toServerKind = (label: string): string => (label === CANCELLED ? 'Cancel' : label);

/**
 * Returns the labels by which the items can be filtered: "All Items", and the kinds that the order contains. "Regular items"
 * only appears beside promotion or sale items: without those, all items are regular.
 */
export function itemKinds(counts: OrderItemKindCounts): string[] {
  const { NORMAL = 0, PROMOTION = 0, CLOSEOUT = 0, PREORDER = 0, FreightExcludeProduct = 0 } = counts;
  const kinds: [label: string, items: number][] = [
    ['Regular items', PROMOTION || CLOSEOUT ? NORMAL : 0],
    ['Promotion Items', PROMOTION],
    ['Big Sale items', CLOSEOUT],
    [PRE_ORDER, PREORDER],
    ['No Shipping Discount', FreightExcludeProduct],
    ['Back Order', counts.backOrder ?? 0],
    [CANCELLED, counts.canceled ?? 0],
  ];
  return [ALL_ITEMS, ...kinds.filter(([, items]) => items > 0).map(([label]) => label)];
}
