import type { PageData } from '../../src/app/core/response-state';

/** One page of a list, each item as it is shown. */
export function pageOf<T, R>(
  items: T[],
  page: number | string | undefined,
  show: (item: T) => R,
  size = 20,
): Required<PageData<R>> {
  const number = Math.max(1, Number(page) || 1);
  const datas = items.slice((number - 1) * size, number * size).map(show);
  return { datas, page: number, size, total: items.length };
}
