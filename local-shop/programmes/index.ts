/** Offers for new customers, invitations of friends, and the advertisement. */
export { advertisement } from './advertisement';
export { rememberInviter, inviteActivity } from './invitations';
export { hotCategories, newCustomerProducts, newUserInfo } from './new-user';
