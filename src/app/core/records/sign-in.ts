import { Customer } from './session';

/** Response to a sign-in or a registration, by e-mail or with a social account. */
export interface LoginResult {
  /** Login token. If it is missing, the sign-in has failed for the reason in `responseInfo`. */
  loginInfo?: string | null;
  customer?: Customer | null;
  cartNum?: number;
  hadBuyJbac?: boolean;
  /** Whether to measure conversions of this customer on the phone. */
  googleAds?: boolean;
  /** Cart lines that the customer had selected as a visitor. */
  checkedCartIds?: number[];
  /** Despite its name, the id of the social account, for linking it to an account of the shop. */
  thirdEmail?: string;
  /** State -3: an image code is required from now on. For social accounts: 0 signed in, 1000 not linked yet, -1 failed. */
  responseInfo?: { state: number; message?: string };
}

export interface ResetPasswordResult {
  /** Missing if the e-mail was sent. */
  resetPwdErrorType?: 'CodeError' | 'EmailNotExistError' | null;
}
