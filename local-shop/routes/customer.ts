import { randomUUID } from 'node:crypto';
import type { LoginResult } from '../../src/app/core/records/sign-in';
import type { CustomerInitInfo } from '../../src/app/core/records/start';
import { ResponseState } from '../../src/app/core/response-state';
import { accountHome } from '../account-home';
import { type Call, type Routes, withState } from '../call';
import { giveWelcomeCoupons, NEW_USER_COUPONS } from '../coupons';
import { drawImageCode, newImageCode } from '../image-code';
import { decrypt } from '../keys';
import { NOT_TAKEN_BY_PAYPAL } from '../paypal';
import { completeSignIn, ensureVisitorId, loginRefusal, matchesImageCode, needsImageCode } from '../sign-in';
import { applyForVip } from '../vip';
import { notices } from './start';

const EMAIL = /^[\w.+-]+@([a-z\d-]+\.)+[a-z\d]{2,}$/i;
const PASSWORD = /^[a-z\d]{6,20}$/i;

const done = withState('Success');
const failed = withState('SystemError');

/** Returns the data for the start of the app: the customer with the stored token, and the shop's settings. */
function customerInitInfo(call: Call): CustomerInitInfo {
  const { state, currency, body } = call;
  const token = decrypt(body)?.replace(/,1$/, '');
  const customer = state.byToken(token);
  return {
    payPalNoSupportCurr: NOT_TAKEN_BY_PAYPAL,
    appCurrency: currency,
    isOvertimePaymentSwitch: true,
    maxSendPictureNum: 5,
    cookieCustomerId: ensureVisitorId(call),
    notifications: notices(call),
    googleAds: false,
    customerResponse: customer && { customer, cartNum: state.cart(customer.id).length, hadBuyJbac: false },
  };
}

function signIn(call: Call): LoginResult {
  const { state, session, body } = call;
  const [email, password = '', , , , , code] = decrypt(body)?.split(',') ?? [];
  if (needsImageCode(session.failedSignIns) && !matchesImageCode(session, code)) {
    return loginRefusal('ERROR_VERIFY_CODE', session.failedSignIns);
  }
  const customer = state.byEmail(email);
  if (customer?.password !== decodeURIComponent(password))
    return loginRefusal('ERROR_PASSWORD', ++session.failedSignIns);
  if (customer.locked) return loginRefusal('ERROR_CUSTOMER_LOCKED', session.failedSignIns);
  return completeSignIn(call, customer);
}

function register(call: Call): LoginResult {
  const { state, session, body } = call;
  const [email = '', password = '', firstName, lastName, , , , code] = decrypt(body)?.split(',') ?? [];
  if (needsImageCode(session.failedRegistrations) && !matchesImageCode(session, code)) {
    return loginRefusal('ERROR_VERIFY_CODE', session.failedRegistrations);
  }
  if (!EMAIL.test(email) || !PASSWORD.test(password) || state.byEmail(email)) {
    return loginRefusal('ERROR_CUSTOMER_EXISTS', ++session.failedRegistrations);
  }
  const rating = { id: 0, name: 'Iron', discount: 1 };
  const coupons = NEW_USER_COUPONS.map((code) => ({ code }));
  const known = { firstName, lastName, email, password, token: randomUUID(), rating, coupons };
  return completeSignIn(call, state.register({ ...known, invitedBy: session.invitedBy }));
}

/** Verifies a customer without access to their email, by an order number and the phone number or street. */
function verifyByOrder({ state, query }: Call) {
  const customer = state.byEmail(query['email']);
  const digits = (text = '') => text.replace(/\D/g, '');
  const { orderNo, phoneNumber, street } = query;
  const same = customer?.addresses.some(
    ({ phone, street1 }) =>
      (phoneNumber && digits(phone) === digits(phoneNumber)) ||
      (street && street1?.toLowerCase() === street.trim().toLowerCase()),
  );
  if (!customer || !same || customer.orderNo !== orderNo?.trim()) return failed;
  const requestId = randomUUID();
  state.passwordResets.set(requestId, customer);
  return { ...done, message: requestId };
}

function setForgottenPassword({ state, query }: Call) {
  const { newPassword, newRepPassword, requestId } = query;
  const customer = state.passwordResets.get(requestId);
  if (!customer || newPassword !== newRepPassword || !PASSWORD.test(newPassword.trim())) return failed;
  state.passwordResets.delete(requestId);
  Object.assign(customer, { password: newPassword.trim(), token: randomUUID() });
  return done;
}

function changeEmail({ state, session, customer, query }: Call) {
  const email = query['email']?.trim();
  if (!matchesImageCode(session, query['verifyNumber'])) return { state: ResponseState.WrongVerifyCode };
  if (!customer || !EMAIL.test(email) || state.byEmail(email)) return failed;
  session.imageCode = undefined;
  // the new token signs the customer out on all devices
  Object.assign(customer, { email, token: randomUUID() });
  return done;
}

export const customerRoutes: Routes = {
  'POST customer/customerInitInfo': customerInitInfo,
  'POST customer/login': signIn,
  'POST customer/register': register,
  'GET validateCode': ({ session }) => drawImageCode((session.imageCode = newImageCode())),
  'GET customer/needCode': ({ session }) =>
    [session.failedSignIns, session.failedRegistrations].map((failures) => Number(needsImageCode(failures))).join(':'),
  'GET customer/getThirdLoginOpen': () => ({ state: 0, data: true }),

  'GET customer/resetPassword': ({ state, session, query }) => {
    if (!matchesImageCode(session, query['code'])) return { resetPwdErrorType: 'CodeError' };
    return state.byEmail(query['email']) ? {} : { resetPwdErrorType: 'EmailNotExistError' };
  },
  'GET customer/doResetPwdByOrderInfo': verifyByOrder,
  'GET customer/doResetPwd': setForgottenPassword,

  'GET customer/accountHomeInfo': accountHome,
  'GET customer/customerApplyOpenVip': ({ customer }) => applyForVip(customer),
  'GET customer/customerInfo/:customer': ({ customer }) => customer,
  'GET customer/saveMyProfile': ({ customer, query }) => {
    const { firstName, lastName } = query;
    if (!customer || !firstName || !lastName) return failed;
    Object.assign(customer, { firstName, lastName });
    return done;
  },
  'GET customer/changePassword': ({ customer, query }) => {
    if (!customer || customer.password !== query['oldPwd'] || !PASSWORD.test(query['newPwd'])) return failed;
    customer.password = query['newPwd'];
    return done;
  },
  'GET customer/changeEmail': changeEmail,
  'GET customer/deactivateAccount': ({ state, customer }) => {
    if (!customer) return failed;
    state.removeAccount(customer);
    return done;
  },

  /** Returns the language and currency that the customer chose last, or saves those of the current device. */
  'GET customer/modifyCurrencyLang': ({ state, customer, lang, currency }) => {
    if (!customer) return null;
    customer.lang ??= lang;
    customer.currencyId ??= currency.id;
    return { site: customer.lang, appCurrency: state.currencies.find(({ id }) => id === customer.currencyId) };
  },
  'GET customer/updateCustomerCurrencyLang': ({ customer, lang, currency }) => {
    if (customer) Object.assign(customer, { lang, currencyId: currency.id });
  },

  'GET customer/firstLoginAppToCoupon': ({ customer, lang }) => ({
    state: customer && giveWelcomeCoupons(customer, lang) ? 0 : 1,
  }),
  'GET customer/vipPopUp': ({ customer }) => {
    const due = !!customer && !customer.hasSeenVipNews;
    if (due) customer.hasSeenVipNews = true;
    return { state: due ? 0 : 1 };
  },
  'GET customer/mergeCustomerRecently': ({ state, customer, visitor }) => {
    if (!customer || !visitor) return;
    const visitorItems = state.savedItems.of(visitor);
    state.savedItems.of(customer.id).addViews(visitorItems.viewed);
    visitorItems.viewed = [];
  },
  'POST customer/delBrowsingHistoryByPid': ({ state, owner, body }) => {
    const savedItems = state.savedItems.of(owner);
    savedItems.viewed = savedItems.viewed.filter(({ productId }) => !body.includes(productId));
  },
  'GET customer/saveToken': () => null,
  'GET customer/receiveMessage': () => null,
};
