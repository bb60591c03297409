import { Customer } from './session';

/** Answer of signing in and registering, by e-mail or by a social account. */
export interface LoginResult {
  /** The login token; without it the attempt failed and `responseInfo` says why. */
  loginInfo?: string | null;
  customer?: Customer | null;
  cartNum?: number;
  hadBuyJbac?: boolean;
  /** Measure conversions of this customer on the device. */
  googleAds?: boolean;
  /** Cart lines that the customer had ticked as a visitor. */
  checkedCartIds?: number[];
  /** The social account, for binding it to a shop account. */
  thirdEmail?: string;
  /** State -3: an image code is required from now on. Social accounts: 0 signed in, 1000 not bound yet, -1 failed. */
  responseInfo?: { state: number; message?: string };
}

export interface ResetPasswordResult {
  /** Absent when the mail was sent. */
  resetPwdErrorType?: 'CodeError' | 'EmailNotExistError' | null;
}
