import { AccountHomeInfo } from '../../../core/records/account-home';
import { OrderStatus } from '../../../core/records/order-status';
import type { HelpPage } from '../../../core/util/help-page';

export interface AccountLink {
  /** Dictionary key. */
  label: string;
  icon: string;
  path?: string;
  help?: HelpPage;
  params?: Record<string, string | number>;
  /** An empty text is shown as a dot. */
  badge?: (info: AccountHomeInfo) => string | undefined;
  /** Whether to show the link. By default true. */
  isOffered?: (info: AccountHomeInfo) => boolean;
}

export const SHORTCUTS: AccountLink[] = [
  {
    label: 'Coupon',
    icon: 'ticket-outline',
    path: 'coupon',
    badge: ({ notUseCouponQty }) => (notUseCouponQty > 0 ? String(notUseCouponQty) : undefined),
  },
  { label: 'Wish List', icon: 'heart-outline', path: 'wish-list' },
  { label: 'Recently Viewed', icon: 'time-outline', path: 'history-browsing' },
];

type OrderState = Exclude<keyof typeof OrderStatus, 'All'>;

const ORDERS: [state: OrderState, icon: string, label?: string][] = [
  ['Pending', 'wallet-outline'],
  ['Preparing', 'construct-outline'],
  ['Prepared', 'cube-outline'],
  ['Packing', 'archive-outline'],
  ['Sent', 'airplane-outline'],
  ['Finished', 'checkmark-done-outline'],
  ['Review', 'star-outline', 'Awaiting Review'],
  ['Cancelled', 'close-circle-outline'],
];

export const ORDER_TILES: AccountLink[] = ORDERS.map(([state, icon, label = state]) => ({
  label,
  icon,
  path: 'order-list',
  params: { orderStatus: OrderStatus[state] },
  badge: ({ orderQty }) => orderBadge(state, orderQty?.[state] ?? 0),
}));

export const FEATURES: AccountLink[] = [
  {
    label: 'Special Bargains For You',
    icon: 'pricetags-outline',
    path: 'spec-barg',
    isOffered: ({ specialBargainsMaxDiscount }) => specialBargainsMaxDiscount > 0,
  },
  { label: 'Shipping Discount Only for You', icon: 'truck', path: 'shipping-discount-only-for-you' },
  { label: 'In-stock Notice', icon: 'notifications-outline', path: 'in-stock-notice' },
  {
    label: 'Only For You',
    icon: 'gift-outline',
    path: 'only-for-you',
    isOffered: ({ onlyForYouQty }) => onlyForYouQty > 0,
  },
  { label: 'Cash Account', icon: 'cash-outline', path: 'cash' },
  { label: 'points', icon: 'diamond-outline', path: 'point' },
  { label: 'Purchased Items', icon: 'bag-check-outline', path: 'purchase-history' },
  { label: 'Contact Us', icon: 'headset-outline', path: 'contact-us' },
  { label: 'FAQ', icon: 'help-circle-outline', help: 'questions' },
  { label: 'Recycle Bin', icon: 'trash-outline', path: 'recycle-bin' },
  { label: 'Favorite Suppliers', icon: 'storefront-outline', path: 'favorite-brands' },
  { label: 'Saved Inspirations', icon: 'bulb-outline', path: 'saved-inspirations' },
];

/** Returns the badge, if any: the number of orders, "..." above 99, or for "Review" an empty text, shown as a dot. */
function orderBadge(state: OrderState, count: number): string | undefined {
  if (count <= 0) return undefined;
  if (state === 'Review') return '';
  return count > 99 ? '...' : String(count);
}
