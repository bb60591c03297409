/**
 * Answer states, agreed with the server. The endpoints that answer a literal 0 for success are compared with 0,
 * never with a member.
 */
export enum ResponseState {
  Success = 1,
  SystemError = 500,
  ProductOffShelf = 1001,
  NeedLogin = 1002,
  StockNotEnough = 1003,
  NameExists = 1101,
  CouponAlreadyAdded = 1201,
  CouponAlreadyUsed = 1202,
  CouponNotEligible = 1203,
  CouponNotStarted = 1204,
  CouponMinAmount = 1205,
  CouponRestricted = 1206,
  NameTooLong = 1301,
  AddressCorrected = 1302,
  CompanyRequired = 1303,
  BackToCart = 1401,
  OrderBackToCart = 1402,
  ShipAddressInvalid = 1403,
  BillAddressInvalid = 1404,
  OrderPaid = 1405,
  OrderToPay = 1406,
  PayPalExpressError = 1407,
  ReloadCheckout = 1408,
  ZipCodeMismatch = 1409,
  WrongVerifyCode = 1501,
  AlreadySignedIn = 1502,
}

const REFUSALS = new Set<unknown>(Object.values(ResponseState));
REFUSALS.delete(ResponseState.Success);

/** The state is one of those that say why something was not done. */
export const isRefusal = (state: unknown): boolean => REFUSALS.has(state);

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
