import { pick, seededRandom } from './seeded-random';

/** Kinds of promotions, with the numbers that the app knows. */
export const DealKind = { Sale: 1, Clearance: 17, OpenEnd: 19, NewItems: 31 } as const;

export interface Deal {
  kind: number;
  percent: number;
  /** Seconds until the end. Absent if the deal has no end. */
  seconds?: number;
}

const HOUR_SECONDS = 3600;
const DAY_SECONDS = 24 * HOUR_SECONDS;

/** Returns the deal of an article, if it has one. All packages of the article share it. */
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
