/**
 * Offers for new customers, invitations of friends, and the advertisement. Cart, prices and checkout use `isNewcomer`
 * and the shipping discounts directly.
 */
export { advertisement } from './advertisement';
export { rememberInviter, inviteActivity } from './invitations';
export { hotCategories, newCustomerProducts, newUserInfo } from './new-user';
