import { pick, seededRandom } from './seeded-random';

/** Kinds of promotions, agreed with the app. */
export const DealKind = { Sale: 1, Clearance: 17, OpenEnd: 19, NewItems: 31 } as const;

export interface Deal {
  kind: number;
  percent: number;
  /** Time left. */
  seconds?: number;
}

const HOUR_SECONDS = 3600;
const DAY_SECONDS = 24 * HOUR_SECONDS;

/** The promotion of an article, the same for all its packages. Most have none. */
export function dealOf(article: string, isNew: boolean): Deal | undefined {
  const chance = seededRandom(`deal ${article}`);
  const secondsLeft = (days: number) => Math.ceil(HOUR_SECONDS + days * DAY_SECONDS * seededRandom(`end ${article}`));
  if (isNew) {
    if (chance > 0.4) return undefined;
    return { kind: DealKind.NewItems, percent: pick([10, 15, 20], article), seconds: secondsLeft(6) };
  }
  if (chance < 0.05) return { kind: DealKind.Clearance, percent: pick([50, 60, 70], article) };
  if (chance < 0.1) return { kind: DealKind.OpenEnd, percent: pick([20, 30, 40], article) };
  if (chance > 0.28) return undefined;
  return {
    kind: DealKind.Sale,
    percent: pick([10, 15, 20, 25, 30, 35, 45], `off ${article}`),
    seconds: secondsLeft(4),
  };
}
