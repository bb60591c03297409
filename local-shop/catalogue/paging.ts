import type { PageData } from '../../src/app/core/response-state';

/** Returns one page of a list with its items converted by `show`. */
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
