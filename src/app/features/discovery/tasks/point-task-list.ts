import { PointTaskStatus } from '../../../core/records/discovery';
import { AreaType } from '../../../core/search/area-type';
import { PointTaskType } from '../../../shared/point-tasks.service';

export interface PointTask {
  type: PointTaskType;
  text: string;
  /** Field of the customer's status that is true when the task is done. */
  doneField: keyof PointTaskStatus;
  /** Conditions, shown below the text. */
  notes?: string[];
  /** Whether the server only gives points if the start was reported. */
  mustReportStart?: boolean;
}

export const POINT_TASKS: PointTask[] = [
  { type: PointTaskType.BrowseSale, text: 'Browse the sales page for 20s', doneField: 'isSale' },
  { type: PointTaskType.BrowseNew, text: 'Browse the new product page for 20s', doneField: 'isNewProduct' },
  { type: PointTaskType.Search, text: 'Search for products and browse for 20s', doneField: 'isSearchProduct' },
  {
    type: PointTaskType.AddToWishList,
    text: 'Add products to wishlist',
    doneField: 'isWishlist',
    mustReportStart: true,
  },
  {
    type: PointTaskType.AddToCart,
    text: 'Add products to shopping cart',
    doneField: 'isAddCart',
    mustReportStart: true,
  },
  {
    type: PointTaskType.Share,
    text: 'Share inspiration on SNS',
    doneField: 'isShare',
    notes: ['Attention: Open any Inspiration project or video, then share it on SNS.'],
    mustReportStart: true,
  },
  {
    type: PointTaskType.PlaceOrder,
    text: 'Place an order',
    doneField: 'isPlaceOrder',
    notes: [
      'Attention: Please click the arrow to start the task before placing order.',
      'If you cancel an unpaid order, points will be reclaimed',
    ],
    mustReportStart: true,
  },
];

export interface TaskTarget {
  path: string;
  query?: Record<string, string | number>;
  /** Whether the page replaces the whole history. */
  isRoot?: boolean;
}

/**
 * Returns the page for a task, or undefined for sharing, which starts on the open page. If `isPromotion` is set, the sales
 * page lists promotions, otherwise the clearance.
 */
export function taskTarget(type: PointTaskType, { isPromotion }: PointTaskStatus = {}): TaskTarget | undefined {
  // a unique path, so that a new list opens
  const list = (areaType: AreaType): TaskTarget => ({
    path: `/product-list/${Date.now()}`,
    query: { searchCond: JSON.stringify({ areaType }), pointType: type },
  });
  switch (type) {
    case PointTaskType.BrowseSale:
      return list(isPromotion ? AreaType.Promotion : AreaType.Closeout);
    case PointTaskType.BrowseNew:
      return list(AreaType.NewArrivals);
    case PointTaskType.Search:
      return { path: '/search', query: { pointType: type } };
    case PointTaskType.AddToWishList:
    case PointTaskType.AddToCart:
      return { path: '/tabs/home', isRoot: true };
    case PointTaskType.PlaceOrder:
      return { path: '/cart', isRoot: true };
    case PointTaskType.Share:
      return undefined;
  }
}
