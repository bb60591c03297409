import { PurchaseQuery } from '../../../core/records/requests';
import { ChosenCategory } from '../../catalogue/shared/category-filter/cat-filter.component';

/** Positions in these lists are what the shop gets. */
export const STOCK = ['Stock', 'In Stock', 'Pre-Order', 'Limited Quantity'];
export const SORT = ['Purchase Quantities', 'Last Order Date'];

/** Quick ranges: their months and labels. */
export const QUICK_RANGES: [months: number, label: string][] = [
  [1, 'Last 1 Month'],
  [3, 'Last 3 Months'],
  [6, 'Last 6 Months'],
  [12, 'Last 1 Year'],
];

/** As the customer chooses it. No part is ever left out: the next question would keep the one of before. */
export interface PurchaseFilter extends Omit<PurchaseQuery, 'categoryId' | 'pNameOrCode'> {
  category: ChosenCategory;
  text: string;
}

const two = (value: number) => String(value).padStart(2, '0');
const written = (date: Date) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;

/** A day that the earlier month lacks runs over into the next one. */
export function monthsBefore(months: number, day = new Date()): string {
  return written(new Date(day.getFullYear(), day.getMonth() - months, day.getDate()));
}

const none = (): PurchaseFilter => ({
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

/** The last three years. */
export const defaultFilter = (): PurchaseFilter => ({ ...none(), category: { id: 0 }, beginDate: monthsBefore(36) });

export const clearedFilter = (): PurchaseFilter => ({ ...none(), category: { id: 0 }, reset: 1 });

export const lastMonths = (months: number): Partial<PurchaseFilter> => ({
  beginDate: monthsBefore(months),
  endDate: monthsBefore(0),
  dateTimeShowVal: months,
});
