import { PurchaseQuery } from '../../../core/records/requests';
import { ChosenCategory } from '../../catalogue/shared/category-filter/cat-filter.component';

/** Requests contain the index of the option. */
export const STOCK_OPTIONS = ['Stock', 'In Stock', 'Pre-Order', 'Limited Quantity'];
/** Requests contain the index of the option. */
export const SORT_OPTIONS = ['Purchase Quantities', 'Last Order Date'];

export const QUICK_RANGES: [months: number, label: string][] = [
  [1, 'Last 1 Month'],
  [3, 'Last 3 Months'],
  [6, 'Last 6 Months'],
  [12, 'Last 1 Year'],
];

/** Each field must be present: `ListPager.updateQuery()` would keep the old value of a missing field. */
export interface PurchaseFilter extends Omit<PurchaseQuery, 'categoryId' | 'pNameOrCode'> {
  /** All categories if the id is 0 or missing. */
  category: ChosenCategory;
  text: string;
}

const twoDigits = (value: number) => String(value).padStart(2, '0');
const formatDate = (date: Date) =>
  `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

/** Returns an earlier date, such as 2024-05-01. One month before 31 March is 2 or 3 March, as February has no 31st. */
export function monthsBefore(months: number, day = new Date()): string {
  return formatDate(new Date(day.getFullYear(), day.getMonth() - months, day.getDate()));
}

/** Returns a filter without limits, on which the initial and the cleared filter are based. */
const unlimitedFilter = (): PurchaseFilter => ({
  category: {},
  text: '',
  stockType: 0,
  sortType: 0,
  beginDate: undefined,
  endDate: undefined,
  dateTimeShowVal: 0,
  isSearch: 0,
  reset: 0,
});

/** Returns the initial filter, for purchases of the last three years. */
export const defaultFilter = (): PurchaseFilter => ({
  ...unlimitedFilter(),
  category: { id: 0 },
  beginDate: monthsBefore(36),
});

export const clearedFilter = (): PurchaseFilter => ({ ...unlimitedFilter(), category: { id: 0 }, reset: 1 });

/** Returns the filter fields for a date range up to today. */
export const lastMonths = (months: number): Partial<PurchaseFilter> => ({
  beginDate: monthsBefore(months),
  endDate: monthsBefore(0),
  dateTimeShowVal: months,
});
