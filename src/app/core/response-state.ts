import { settings } from './settings';

/**
 * Values of `state` in responses. Each server has its own numbers. Some endpoints always return 0 for success: compare their
 * state with 0, not with `Success`.
 */
export const ResponseState = settings.states;
export type ResponseState = number;

/**
 * Whether the state is one of `ResponseState`, but not `Success`. Also true for other successes, such as `OrderPaid`, and on
 * some servers for 0: first check for these.
 */
export const isRefusal = (state?: number): boolean =>
  state !== ResponseState.Success && Object.values<unknown>(ResponseState).includes(state);

/** The meaning of `state` depends on the endpoint, see `ResponseState`. */
export interface ApiResult<T = unknown> {
  state: number;
  message?: string;
  data?: T;
}

export interface PageData<T> {
  /** May be missing if the page is empty. */
  datas?: T[];
  /** From 1. */
  page: number;
  size: number;
  /** Number of items in the whole list. */
  total: number;
}

export const EMPTY_LIST_PAGE: PageData<never> = { page: 1, size: 0, total: 0 };
