import { inject, Injectable } from '@angular/core';
import { Observable, throwError } from 'rxjs';
import { canEncrypt } from '../http/encrypt';
import { changing, Endpoint, orNothing, quietly, reading } from '../http/endpoint';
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
import { currency, customer, CustomerId, Id, owner, visitor, visitorCart } from './session-values';
import { registrationText, signInText } from './sign-in-texts';

@Injectable({ providedIn: 'root' })
export class CustomerRest {
  private readonly http = inject(HttpService);

  customerInitInfo(
    currencyId: number | undefined,
    loginInfo: string | null | undefined,
    cookieCustomerId: number | undefined,
    havLoginInfo: boolean,
    version?: string,
    model?: string,
  ): Observable<CustomerInitInfo | null> {
    const start = HttpService.encodeLoginInfo(`${loginInfo || null},1`);
    const query = { currencyId, cookieCustomerId, havLoginInfo, version, model };
    return this.http.post(quietly(reading`customer/customerInitInfo`), start, query);
  }

  login(email: string, password: string, imageCode = ''): Observable<LoginResult> {
    return this.signIn(changing`customer/login`, signInText(email, password, imageCode));
  }

  register(
    email: string,
    password: string,
    firstName: string,
    lastName: string,
    subscribe: boolean,
    imageCode = '',
    registerInfo = '',
  ): Observable<LoginResult> {
    const text = registrationText(email, password, firstName, lastName, subscribe, imageCode, registerInfo);
    return this.signIn(changing`customer/register`, text);
  }

  getAccountHomeInfo(): Observable<AccountHomeInfo> {
    return this.http.get(reading`customer/accountHomeInfo`, customer());
  }

  getCustomer(): Observable<Customer> {
    return this.http.get(reading`customer/customerInfo/${customer().customerId}`);
  }

  simulateCustomerLogin(): Observable<ApiResult> {
    return this.http.get(changing`customer/simulateCustomerLogin/${customer().customerId}`);
  }

  /** Two flags, "1" for required: of signing in and of registration, as in "0:1". */
  needCode(): Observable<string> {
    return this.http.get(quietly(reading`customer/needCode`));
  }

  getThirdLoginOpen(): Observable<ApiResult<boolean>> {
    return this.http.get(quietly(reading`customer/getThirdLoginOpen`));
  }

  /** The image code: a JPEG picture as Base64. */
  valideCode(): Observable<string> {
    return this.http.get(reading`validateCode`, { type: 'byteCode' });
  }

  resetPassword(email: string, code: string): Observable<ResetPasswordResult> {
    return this.http.get(changing`customer/resetPassword`, { email, code });
  }

  doResetPwdByOrderInfo(email: string, orderNo: string, phoneNumber: string, street: string): Observable<ApiResult> {
    return this.http.get(changing`customer/doResetPwdByOrderInfo`, { email, orderNo, phoneNumber, street });
  }

  doResetPwd(newPassword: string, newRepPassword: string, requestId: string | undefined): Observable<ApiResult> {
    return this.http.get(changing`customer/doResetPwd`, { newPassword, newRepPassword, requestId });
  }

  fashionPoints(page: number): Observable<PointsAccountResult> {
    return this.http.get(orNothing(reading`customer/fashionPoints`, { totalPoints: 0 }), { page, ...customer() });
  }

  pointsToCoupon(points: number): Observable<ApiResult> {
    return this.http.get(changing`customer/pointsToCoupon`, { points, ...customer() });
  }

  saveMyProfile(firstName: string, lastName: string): Observable<ApiResult> {
    return this.http.get(changing`customer/saveMyProfile`, { firstName, lastName, ...customer() });
  }

  changePassword(oldPwd: string, newPwd: string): Observable<ApiResult> {
    return this.http.get(changing`customer/changePassword`, { oldPwd, newPwd, ...customer() });
  }

  changeEmail(email: string, verifyNumber: string): Observable<ApiResult> {
    return this.http.get(changing`customer/changeEmail`, { email, verifyNumber, ...customer() });
  }

  customerAddressBook(): Observable<AddressBookEntry[]> {
    return this.http.get(orNothing(reading`customer/customerAddressBook`, []), customer());
  }

  deactivateAccount(): Observable<ApiResult> {
    return this.http.get(changing`customer/deactivateAccount`, customer());
  }

  /** Any true value means that the address is gone. */
  delCustomerAddress(addressId: Id): Observable<unknown> {
    return this.http.get(changing`customer/delCustomerAddress`, { addressId, ...customer() });
  }

  getAppSignInInfo(): Observable<AppSignInInfo> {
    return this.http.get(orNothing(reading`customer/getAppSignInInfo`, {}), customer());
  }

  /** Answers the points earned. */
  appSingIn(toDay: Id): Observable<ApiResult<number>> {
    return this.http.get(changing`customer/appSingIn`, { ...customer(), toDay });
  }

  saveCustomerAddress(address: CustomerAddress, cbShip: boolean, cbBill: boolean, act: string): Observable<ApiResult> {
    const endpoint = changing`customer/saveCustomerAddress/${customer().customerId}`;
    return this.http.post(endpoint, address, { cbShip, cbBill, act });
  }

  delBrowsingHistoryByPid(productIds: number[]): Observable<unknown> {
    return this.http.post(changing`customer/delBrowsingHistoryByPid`, productIds, { ...customer(), ...visitor() });
  }

  getInviteActivity(): Observable<InviteActivity> {
    return this.http.get(orNothing(reading`customer/getInviteActivity`, {}), customer());
  }

  /** The address of a picture, if there is one. */
  getOldWithNewImg(): Observable<ApiResult<string | null>> {
    return this.http.get(reading`customer/getOldWithNewImg`);
  }

  mergeToCustomerRecently(): Observable<unknown> {
    return this.http.get(quietly(changing`customer/mergeCustomerRecently`), { ...customer(), ...visitor() });
  }

  firstLoginAppToCoupon(customerId: number, isFirstLoginApp: boolean): Observable<ApiResult> {
    return this.http.get(quietly(changing`customer/firstLoginAppToCoupon`), { customerId, isFirstLoginApp });
  }

  getShippingAddress(): Observable<CustomerAddress | null> {
    return this.http.get(reading`customer/getShippingAddress`, customer());
  }

  saveToken(customerId: CustomerId, token: string, platform: string): Observable<unknown> {
    return this.http.get(quietly(changing`customer/saveToken`), { customerId, token, platform });
  }

  receiveMessage(messageId: Id, token: string | undefined, platform: string): Observable<unknown> {
    return this.http.get(quietly(changing`customer/receiveMessage`), { messageId, token, ...owner(), platform });
  }

  modifyCurrencyLang(): Observable<CurrencyAndLanguage | null> {
    return this.http.get(quietly(changing`customer/modifyCurrencyLang`), { ...customer(), ...currency() });
  }

  updateCustomerCurrencyLang(): Observable<unknown> {
    return this.http.get(quietly(changing`customer/updateCustomerCurrencyLang`), { ...customer(), ...currency() });
  }

  vipPopUp(): Observable<ApiResult> {
    return this.http.get(quietly(reading`customer/vipPopUp`), customer());
  }

  /** The shop may answer nothing. */
  customerApplyOpenVip(): Observable<ApiResult | null> {
    return this.http.get(changing`customer/customerApplyOpenVip`, customer());
  }

  /** The server would read a text that can't be encrypted as an account that exists already: don't send it. */
  private signIn(endpoint: Endpoint, text: string): Observable<LoginResult> {
    if (canEncrypt(text)) return this.http.post(endpoint, HttpService.encodeLoginInfo(text), visitorCart());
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
