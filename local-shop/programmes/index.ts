/**
 * What brings customers and keeps them: the first order with its gift, prices and shipping, friends who bring friends, the
 * VIP level, and the advertisement. `isNewcomer` and the shipping offers are rules that cart, prices and checkout ask.
 */
export { advertisement } from './advertisement';
export { rememberInviter, inviteActivity } from './invitations';
export { hotCategories, newCustomerProducts, newUserInfo } from './new-user';
