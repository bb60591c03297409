import { ResponseState } from '../../src/app/core/response-state';
import type { Routes } from '../call';
import { advertisement, hotCategories, inviteActivity, newCustomerProducts, newUserInfo } from '../programmes';
import { isNewcomer } from '../programmes/newcomers';
import { freightActivitiesFor } from '../shipping';
import { vipInfo } from '../vip';

export const programmeRoutes: Routes = {
  'GET index/newUserOther': newUserInfo,
  'GET index/hotCategory': (call) => ({ state: ResponseState.Success, data: hotCategories(call) }),
  'POST index/getNewCustomerProducts/:page': newCustomerProducts,
  'GET customer/getInviteActivity': ({ customer }) => customer && inviteActivity(customer),
  // without a picture, the app shows its own one
  'GET customer/getOldWithNewImg': () => ({ state: ResponseState.Success, data: null }),
  'GET myAccount/getVipInfo': ({ customer }) => customer && vipInfo(customer.vip),
  'GET cart/customerCountryFreightRebate': (call) => ({
    state: ResponseState.Success,
    data: freightActivitiesFor(Number(call.query['countryId']), isNewcomer(call), call.lang),
  }),
  'GET settings/html/:page': ({ params, lang }) => (params['page'] === 'IosAds' ? advertisement(lang) : null),
};
