import { inject, Injectable } from '@angular/core';
import { Observable, throwError } from 'rxjs';
import { canEncrypt } from '../http/encrypt';
import { Endpoint, readEndpoint, withDefault, withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpError } from '../http/http-error';
import { HttpService } from '../http/http-service';
import { AccountHomeInfo } from '../records/account-home';
import { AddressBookEntry, CustomerAddress } from '../records/address';
import { AppSignInInfo } from '../records/discovery';
import { InviteActivity } from '../records/invite';
import { PointsAccountResult } from '../records/rewards';
import { Customer } from '../records/session';
import { LoginResult, ResetPasswordResult } from '../records/sign-in';
import { CurrencyAndLanguage, CustomerInitInfo } from '../records/start';
import { ApiResult } from '../response-state';
import {
  cartCustomerParams,
  CustomerId,
  customerParams,
  Id,
  sessionParams,
  visitorCartParams,
  visitorParams,
} from './session-params';
import { registrationPayload, signInPayload } from './sign-in-payloads';

@Injectable({ providedIn: 'root' })
export class CustomerRest {
  private readonly http = inject(HttpService);

  /**
   * Returns the data for the start of the app, such as the customer of the login token `loginInfo`. `cookieCustomerId`: id of
   * the visitor.
   */
  customerInitInfo(
    currencyId: number | undefined,
    loginInfo: string | null | undefined,
    cookieCustomerId: number | undefined,
    havLoginInfo: boolean,
    version?: string,
    model?: string,
  ): Observable<CustomerInitInfo | null> {
    // the server requires the ",1"
    const body = HttpService.encodeLoginInfo(`${loginInfo || null},1`);
    const query = { currencyId, cookieCustomerId, havLoginInfo, version, model };
    return this.http.post(withoutErrorToast(readEndpoint`customer/customerInitInfo`), body, query);
  }

  login(email: string, password: string, imageCode = ''): Observable<LoginResult> {
    return this.signIn(writeEndpoint`customer/login`, signInPayload(email, password, imageCode));
  }

  /** Creates an account and signs in. `registerInfo`: e-mail of the first account registered on this phone. */
  register(
    email: string,
    password: string,
    firstName: string,
    lastName: string,
    subscribe: boolean,
    imageCode = '',
    registerInfo = '',
  ): Observable<LoginResult> {
    const payload = registrationPayload(email, password, firstName, lastName, subscribe, imageCode, registerInfo);
    return this.signIn(writeEndpoint`customer/register`, payload);
  }

  getAccountHomeInfo(): Observable<AccountHomeInfo> {
    return this.http.get(readEndpoint`customer/accountHomeInfo`, customerParams());
  }

  getCustomer(): Observable<Customer> {
    return this.http.get(readEndpoint`customer/customerInfo/${customerParams().customerId}`);
  }

  /** Not used yet. */
  simulateCustomerLogin(): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/simulateCustomerLogin/${customerParams().customerId}`);
  }

  /** Whether signing in and registering require an image code (captcha): "0:1" means only registering. */
  needCode(): Observable<string> {
    return this.http.get(withoutErrorToast(readEndpoint`customer/needCode`));
  }

  /** Whether customers can sign in with a social account. */
  getThirdLoginOpen(): Observable<ApiResult<boolean>> {
    return this.http.get(withoutErrorToast(readEndpoint`customer/getThirdLoginOpen`));
  }

  /** Returns the image code, a JPEG in Base64. */
  valideCode(): Observable<string> {
    return this.http.get(readEndpoint`validateCode`, { type: 'byteCode' });
  }

  /** Sends an e-mail with which the customer can set a new password. `code`: the image code. */
  resetPassword(email: string, code: string): Observable<ResetPasswordResult> {
    return this.http.get(writeEndpoint`customer/resetPassword`, { email, code });
  }

  /**
   * Verifies a customer by the data of an order instead of an e-mail. If the data is right, `message` is the `requestId` for
   * `doResetPwd()`.
   */
  doResetPwdByOrderInfo(email: string, orderNo: string, phoneNumber: string, street: string): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/doResetPwdByOrderInfo`, { email, orderNo, phoneNumber, street });
  }

  doResetPwd(newPassword: string, newRepPassword: string, requestId: string | undefined): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/doResetPwd`, { newPassword, newRepPassword, requestId });
  }

  /** Returns the number of points, and a list page of points earned and spent. */
  fashionPoints(page: number): Observable<PointsAccountResult> {
    return this.http.get(withDefault(readEndpoint`customer/fashionPoints`, { totalPoints: 0 }), {
      page,
      ...customerParams(),
    });
  }

  pointsToCoupon(points: number): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/pointsToCoupon`, { points, ...customerParams() });
  }

  saveMyProfile(firstName: string, lastName: string): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/saveMyProfile`, { firstName, lastName, ...customerParams() });
  }

  changePassword(oldPwd: string, newPwd: string): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/changePassword`, { oldPwd, newPwd, ...customerParams() });
  }

  /** `verifyNumber`: the image code. */
  changeEmail(email: string, verifyNumber: string): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/changeEmail`, { email, verifyNumber, ...customerParams() });
  }

  customerAddressBook(): Observable<AddressBookEntry[]> {
    return this.http.get(withDefault(readEndpoint`customer/customerAddressBook`, []), customerParams());
  }

  deactivateAccount(): Observable<ApiResult> {
    return this.http.get(writeEndpoint`customer/deactivateAccount`, customerParams());
  }

  /** Returns a truthy value if the address was deleted. */
  delCustomerAddress(addressId: Id): Observable<unknown> {
    return this.http.get(writeEndpoint`customer/delCustomerAddress`, { addressId, ...customerParams() });
  }

  getAppSignInInfo(): Observable<AppSignInInfo> {
    return this.http.get(withDefault(readEndpoint`customer/getAppSignInInfo`, {}), customerParams());
  }

  /** Claims the points for today's visit. Returns their number. `toDay`: the value from `getAppSignInInfo()`. */
  appSingIn(toDay: Id): Observable<ApiResult<number>> {
    return this.http.get(writeEndpoint`customer/appSingIn`, { ...customerParams(), toDay });
  }

  /** `cbShip` and `cbBill`: whether the address becomes the default for shipping and for billing. `act`: always "edit". */
  saveCustomerAddress(address: CustomerAddress, cbShip: boolean, cbBill: boolean, act: string): Observable<ApiResult> {
    const endpoint = writeEndpoint`customer/saveCustomerAddress/${customerParams().customerId}`;
    return this.http.post(endpoint, address, { cbShip, cbBill, act });
  }

  /** Removes products from the browsing history of the customer or visitor. */
  delBrowsingHistoryByPid(productIds: number[]): Observable<unknown> {
    return this.http.post(writeEndpoint`customer/delBrowsingHistoryByPid`, productIds, {
      ...customerParams(),
      ...visitorParams(),
    });
  }

  getInviteActivity(): Observable<InviteActivity> {
    return this.http.get(withDefault(readEndpoint`customer/getInviteActivity`, {}), customerParams());
  }

  /** Returns the URL of the banner for the invitation page. */
  getOldWithNewImg(): Observable<ApiResult<string | null>> {
    return this.http.get(readEndpoint`customer/getOldWithNewImg`);
  }

  /** Makes the server add the visitor's browsing history to the customer's. */
  mergeToCustomerRecently(): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`customer/mergeCustomerRecently`), {
      ...customerParams(),
      ...visitorParams(),
    });
  }

  /** Requests the coupons for the first sign-in on this phone. State 0 means that the customer got them. */
  firstLoginAppToCoupon(customerId: number, isFirstLoginApp: boolean): Observable<ApiResult> {
    return this.http.get(withoutErrorToast(writeEndpoint`customer/firstLoginAppToCoupon`), {
      customerId,
      isFirstLoginApp,
    });
  }

  getShippingAddress(): Observable<CustomerAddress | null> {
    return this.http.get(readEndpoint`customer/getShippingAddress`, customerParams());
  }

  /** Saves the token for push messages. */
  saveToken(customerId: CustomerId, token: string, platform: string): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`customer/saveToken`), { customerId, token, platform });
  }

  /** Reports that the customer has tapped a push message. `platform`: "ios" or "android". */
  receiveMessage(messageId: Id, token: string | undefined, platform: string): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`customer/receiveMessage`), {
      messageId,
      token,
      ...cartCustomerParams(),
      platform,
    });
  }

  /**
   * Returns the currency and language that are saved in the customer's account. An account without them gets those of the
   * app.
   */
  modifyCurrencyLang(): Observable<CurrencyAndLanguage | null> {
    return this.http.get(withoutErrorToast(writeEndpoint`customer/modifyCurrencyLang`), sessionParams());
  }

  /** Saves the app's currency and language in the customer's account. */
  updateCustomerCurrencyLang(): Observable<unknown> {
    return this.http.get(withoutErrorToast(writeEndpoint`customer/updateCustomerCurrencyLang`), sessionParams());
  }

  /** State 0 means that the app should show the pop-up about the VIP programme. */
  vipPopUp(): Observable<ApiResult> {
    return this.http.get(withoutErrorToast(readEndpoint`customer/vipPopUp`), customerParams());
  }

  /** Requests an early upgrade to the next VIP level. */
  customerApplyOpenVip(): Observable<ApiResult | null> {
    return this.http.get(writeEndpoint`customer/customerApplyOpenVip`, customerParams());
  }

  /**
   * Encrypts and sends the fields of a sign-in or registration, with the visitor's id and selected cart lines. Fails without
   * a request if the payload is too long to encrypt: the server would report that the account already exists.
   */
  private signIn(endpoint: Endpoint, payload: string): Observable<LoginResult> {
    if (canEncrypt(payload)) return this.http.post(endpoint, HttpService.encodeLoginInfo(payload), visitorCartParams());
    const error: HttpError = {
      fatal: false,
      type: 'unknown',
      status: '',
      message: 'Text too long',
      raw: undefined,
      outcome: 'unsent',
    };
    return throwError(() => error);
  }
}
