/** What a customer gets for friends who order and pay, and has got so far. Any part may be missing. */
export interface InviteActivity {
  /** The most that the programme pays, in US dollars. */
  integrals?: number;
  /** The same in points. */
  points?: number;
  inviteActivity?: InviteTerms | null;
  otherInviteData?: OthersReward[] | null;
  /** The customer's own result. */
  inviteData?: InviteReward | null;
  /** The customer's id as it stands in the invitation link. */
  encCustomerId?: string;
}

export interface InviteTerms {
  /** So many friends count. */
  maxNumber?: number;
  startTime?: string;
  endTime?: string;
  /** What each further friend brings. */
  inviteData?: InviteReward[] | null;
}

/** Friends, and points for them. */
export interface InviteReward {
  number?: number;
  integral?: number;
}

export interface OthersReward {
  userName?: string;
  integral?: number;
}
