import { settings } from './settings';

/**
 * What the shop calls its answers, by the numbers of its own. The endpoints that answer a literal 0 for success are compared
 * with 0, never with a member.
 */
export const ResponseState = settings.states;
export type ResponseState = number;

/** The state says why something was not done. 0 does so only where the shop gives that number to a refusal. */
export const isRefusal = (state?: number): boolean =>
  state !== ResponseState.Success && Object.values<unknown>(ResponseState).includes(state);

/** The common envelope of an answer. */
export interface ApiResult<T = unknown> {
  state: number;
  message?: string;
  data?: T;
}

/** One page of a list. */
export interface PageData<T> {
  /** A shop may leave out an empty one. */
  datas?: T[];
  /** From 1. */
  page: number;
  size: number;
  total: number;
}

export const EMPTY_LIST_PAGE: PageData<never> = { page: 1, size: 0, total: 0 };
