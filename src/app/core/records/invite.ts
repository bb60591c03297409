/** Programme that rewards customers for inviting friends who place an order. All fields may be missing. */
export interface InviteActivity {
  /** Maximum reward in US dollars. */
  integrals?: number;
  /** Maximum reward in points. */
  points?: number;
  inviteActivity?: InviteTerms | null;
  otherInviteData?: OthersReward[] | null;
  /** Rewards that the customer has received. */
  inviteData?: InviteReward | null;
  /** Encoded customer id for the invitation link. */
  encCustomerId?: string;
}

export interface InviteTerms {
  /** Maximum number of friends for whom there is a reward. */
  maxNumber?: number;
  startTime?: string;
  endTime?: string;
  /** Reward for each further friend. */
  inviteData?: InviteReward[] | null;
}

/** Reward for inviting a number of friends. */
export interface InviteReward {
  /** Number of friends. */
  number?: number;
  /** Points for them. */
  integral?: number;
}

export interface OthersReward {
  userName?: string;
  /** Points. */
  integral?: number;
}
