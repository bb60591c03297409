import type { CustomerAddress, CustomerAddressType } from '../src/app/core/records/address';
import type { Customer } from '../src/app/core/records/session';
import { dayAgo } from './dates';
import { Ledger, ledgerOf } from './rewards/ledger';
import { newVipState, type VipState } from './vip';

/** Smallest id of a visitor. Ids of customers are smaller. */
export const FIRST_VISITOR_ID = 9_000_001;

/** A customer with data that only the server knows. `toJSON` returns the record for the app. */
export interface Account extends Customer {
  password: string;
  /** Authenticates the customer's requests. */
  token: string;
  locked: boolean;
  /** 0: none, 1 to 99: percent off, 100: VIP prices. */
  batchDiscount: number;
  points: Ledger;
  /** The customer's cash balance, in US dollars. */
  cash: Ledger;
  /** Lifetime spending in US dollars. */
  totalSpent: number;
  vip: VipState;
  /** Language and currency that the customer chose last, on any device. */
  lang?: string;
  currencyId?: number;
  addresses: Address[];
  coupons: OwnedCoupon[];
  /** Codes of coupons in the wallet that the home page shows once a day. */
  advertisedCoupons: string[];
  /** Whether the customer registered since the shop started. The home page then advertises coupons. */
  isNew: boolean;
  /** Progress of the point tasks, by code. */
  tasks: Map<number, 'begun' | 'done'>;
  /** Numbers of the days in the current week on which the customer signed in for points. */
  signInDays: number[];
  /** Social accounts that can sign in to this account. */
  socialIds: Set<string>;
  /** Number of an old order. Together with a phone number or street it verifies a customer who forgot the password. */
  orderNo?: string;
  hasSeenVipNews: boolean;
  /** Id of the customer who invited this one. Removed after the first paid order. */
  invitedBy?: number;
  /** Number of invited friends who have paid for an order. */
  invitedBuyers: number;
  toJSON(): Customer;
}

export interface Address extends CustomerAddress {
  id: number;
  addressType: CustomerAddressType;
}

export interface OwnedCoupon {
  code: string;
  /** Id of the order that used the coupon. */
  orderId?: string;
  /** Amount in US dollars that orders have taken from a gift card. */
  spent?: number;
  /** Terms of a coupon that is not in the general list of codes. */
  terms?: CouponTerms;
}

export interface CouponTerms {
  /** Discount in US dollars. A coupon has either this or `percent`, a gift card has `giftCardUsd`. */
  usd?: number;
  percent?: number;
  /** Original value of a gift card, in US dollars. */
  giftCardUsd?: number;
  /** Minimum value of the goods, in US dollars. */
  minGoodsUsd: number;
  /** Days until it expires. Expired if 0 or less. */
  validDays: number;
  /** Days until it becomes valid. */
  startsInDays?: number;
  /** Can only be claimed with a cart that reaches the minimum. */
  needsMinimumToClaim?: boolean;
  onlyVip?: boolean;
  /** The warehouse, stock or web site that the coupon is restricted to. The shop's app can't claim it. */
  restrictedTo?: string;
  /** Restricts the goods or platforms; the app knows the values. */
  scope?: string;
}

/** Server-side session of a browser, identified by a cookie. */
export interface Session {
  imageCode?: string;
  /** Consecutive failures. After some, the image code is required. */
  failedSignIns: number;
  failedRegistrations: number;
  visitor?: number;
  /** The last social account that signed in without belonging to a customer. */
  socialId?: string;
  /** Id of the customer whose invitation link was opened in this browser. */
  invitedBy?: number;
}

export type AccountData = Omit<Customer, 'credit'> & Pick<Account, 'password' | 'token'> & Partial<Account>;

export function createAccount(data: AccountData): Account {
  return {
    locked: false,
    batchDiscount: 0,
    points: new Ledger(),
    cash: new Ledger(),
    totalSpent: 0,
    vip: newVipState(),
    addresses: [],
    coupons: [],
    advertisedCoupons: [],
    isNew: false,
    tasks: new Map(),
    signInDays: [],
    socialIds: new Set(),
    hasSeenVipNews: true,
    invitedBuyers: 0,
    ...data,
    get credit() {
      return this.cash.balance;
    },
    set credit(balance) {
      this.cash.book(balance - this.cash.balance, 'Correction');
    },
    toJSON() {
      const { id, firstName, lastName, email, rating, credit } = this;
      return { id, firstName, lastName, email, rating, credit };
    },
  };
}

/**
 * Accounts at the start:
 *
 * | e-mail                    | password  | order no. | who                                                            |
 * |---------------------------|-----------|-----------|----------------------------------------------------------------|
 * | tom.becker@example.com    | pearls123 | 26041733  | no special conditions, no pop-ups: the account for most tests  |
 * | mara.lind@example.com     | beads123  | 26018250  | VIP: VIP prices, cash, points; sees the VIP news once          |
 * | claire.dubois@example.com | silver123 | 26033904  | 8 % batch discount, daily coupons; shops in French and in euro |
 * |                           |           |           | and may become a VIP customer ahead of time                    |
 * | olga.petrova@example.com  | amber123  | 26002617  | locked                                                         |
 *
 * New accounts get the welcome coupons, and see coupon advertisements at the next start.
 */
export const initialAccounts = (): Account[] => [
  createAccount({
    id: 1001,
    firstName: 'Mara',
    lastName: 'Lind',
    email: 'mara.lind@example.com',
    password: 'beads123',
    token: 'token-of-mara-lind',
    rating: { id: 3, name: 'Gold', discount: 0.95 },
    batchDiscount: 100,
    points: ledgerOf(
      [61, 800, 'Points from an earlier year'],
      [50, 500, 'A friend has ordered'],
      [49, -500, 'Converted into a coupon'],
      [38, 700, 'Bought with order {0}', '26020961'],
      [37, -500, 'Converted into a coupon'],
      [12, 100, 'Shared a project'],
      [9, 50, 'Signed in'],
      [3, 30, 'Put something into the cart'],
      [2, 20, 'Signed in'],
      [1, 50, 'Signed in'],
    ),
    tasks: new Map([
      [5, 'done'],
      [6, 'done'],
    ]),
    signInDays: [dayAgo(2), dayAgo(1)],
    cash: ledgerOf(
      [58, 32.5, 'Refund for order {0}', '26018250'],
      [37, -20, 'Used for order {0}', '26020961'],
      [21, 5.9, 'Refund for order {0}', '26020961'],
    ),
    totalSpent: 19_284.6,
    vip: { rating: 1, purchasedUsd: 4684.6, hasOldDiscount: false },
    orderNo: '26018250',
    hasSeenVipNews: false,
    invitedBuyers: 1,
    addresses: [
      {
        id: 501,
        firstName: 'Mara',
        lastName: 'Lind',
        phone: '5035550142',
        street1: '2817 SE Alder Street',
        street2: 'Apt 4',
        city: 'Portland',
        state: 'Oregon',
        zip: '97214',
        countryId: 103,
        countryName: 'United States',
        areaCode: '1',
        addressType: 'ShippingBillingAddress',
      },
      {
        id: 502,
        firstName: 'Mara',
        lastName: 'Lind',
        companyName: 'Lind & Daughter Jewelry',
        phone: '5035550178',
        street1: '640 NW Lovejoy Street',
        city: 'Portland',
        state: 'Oregon',
        zip: '97209',
        countryId: 103,
        countryName: 'United States',
        areaCode: '1',
        addressType: 'NormalAddress',
      },
    ],
    coupons: [
      { code: 'App_1st_Coupon_1', orderId: '26018250' },
      { code: 'App_1st_Coupon_2', orderId: '26020961' },
      { code: 'VIP20' },
      { code: 'GIFT30', spent: 11.5 },
      { code: 'AUTUMN8' },
      { code: 'FIRST10' },
    ],
  }),
  createAccount({
    id: 1002,
    firstName: 'Tom',
    lastName: 'Becker',
    email: 'tom.becker@example.com',
    password: 'pearls123',
    token: 'token-of-tom-becker',
    rating: { id: 0, name: 'Iron', discount: 1 },
    totalSpent: 431.2,
    orderNo: '26041733',
    coupons: [{ code: 'App_1st_Coupon_1', orderId: '26041733' }],
    addresses: [
      {
        id: 503,
        firstName: 'Tom',
        lastName: 'Becker',
        phone: '6125550119',
        street1: '1904 Bryant Avenue South',
        city: 'Minneapolis',
        state: 'Minnesota',
        zip: '55403',
        countryId: 103,
        countryName: 'United States',
        areaCode: '1',
        addressType: 'ShippingBillingAddress',
      },
    ],
  }),
  createAccount({
    id: 1003,
    firstName: 'Claire',
    lastName: 'Dubois',
    email: 'claire.dubois@example.com',
    password: 'silver123',
    token: 'token-of-claire-dubois',
    rating: { id: 2, name: 'Silver', discount: 1 },
    batchDiscount: 8,
    points: ledgerOf([44, 310, 'Bought with order {0}', '26033904']),
    totalSpent: 5612.35,
    vip: { rating: 0, purchasedUsd: 5230.4, hasOldDiscount: true },
    lang: 'fr',
    currencyId: 2,
    orderNo: '26033904',
    addresses: [
      {
        id: 504,
        firstName: 'Claire',
        lastName: 'Dubois',
        phone: '0155501432',
        street1: '18 rue des Récollets',
        city: 'Lyon',
        state: 'Rhône',
        zip: '69005',
        countryId: 34,
        countryName: 'France',
        areaCode: '33',
        addressType: 'ShippingBillingAddress',
      },
    ],
    coupons: [{ code: 'App_1st_Coupon_1' }, { code: 'BEADS5' }, { code: 'SHINE10' }],
    advertisedCoupons: ['BEADS5', 'SHINE10'],
  }),
  createAccount({
    id: 1004,
    firstName: 'Olga',
    lastName: 'Petrova',
    email: 'olga.petrova@example.com',
    password: 'amber123',
    token: 'token-of-olga-petrova',
    locked: true,
    orderNo: '26002617',
  }),
];
