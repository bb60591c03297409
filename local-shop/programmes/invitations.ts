import type { InviteActivity } from '../../src/app/core/records/invite';
import type { Account, Session } from '../accounts';
import { dateIn } from '../dates';

/** Points for the first invited friend with a paid order, for the second, and so on. */
const REWARD_POINTS = [500, 500, 1000, 1000, 2000];
const POINTS_PER_USD = 500;

const sum = (points: number[]) => points.reduce((all, each) => all + each, 0);

/** Other customers and how many friends they have invited. */
const OTHER_INVITERS: [name: string, friends: number][] = [
  ['an***k', 1],
  ['Lu***a', 2],
  ['jo***7', 1],
  ['Pe***n', 5],
  ['so***e', 4],
  ['Mi***s', 1],
  ['ka***_b', 3],
  ['Yu***o', 2],
];

const CODE_PREFIX = 'customer ';
/** Returns the code in a customer's invitation link. */
const invitationCode = (id: number) => Buffer.from(CODE_PREFIX + id).toString('base64');

export function inviteActivity({ id, invitedBuyers }: Account): InviteActivity {
  return {
    integrals: sum(REWARD_POINTS) / POINTS_PER_USD,
    points: sum(REWARD_POINTS),
    inviteActivity: {
      maxNumber: REWARD_POINTS.length,
      startTime: `${dateIn(-54)} 00:00:00`,
      endTime: `${dateIn(96)} 23:59:59`,
      inviteData: REWARD_POINTS.map((integral, i) => ({ number: i + 1, integral })),
    },
    otherInviteData: OTHER_INVITERS.map(([userName, number]) => ({
      userName,
      integral: sum(REWARD_POINTS.slice(0, number)),
    })),
    inviteData: { number: invitedBuyers, integral: sum(REWARD_POINTS.slice(0, invitedBuyers)) },
    encCustomerId: invitationCode(id),
  };
}

/** Stores who invited the visitor, if the URL is an invitation link. */
export function rememberInviter(url: string | undefined, session: Session, accounts: Account[]): void {
  const code = url && URL.canParse(url) && new URL(url).searchParams.get('mRiUTgBRAfo');
  const inviter = code && accounts.find(({ id }) => invitationCode(id) === code);
  if (inviter) session.invitedBy = inviter.id;
}

/** Gives the inviter points for a friend's first paid order. The number of rewards is limited. */
export function rewardInviter(friend: Account, accounts: Account[]): void {
  const inviter = accounts.find(({ id }) => id === friend.invitedBy);
  friend.invitedBy = undefined;
  if (!inviter) return;
  const points = REWARD_POINTS[inviter.invitedBuyers++];
  if (points) inviter.points.book(points, 'A friend has ordered');
}
