/** Picks one of several values. */
export type Random = <T>(values: readonly T[]) => T;

/** Returns a source of random picks. The same seed always leads to the same ones. */
export function createRandom(seed: number): Random {
  let state = seed;
  return (values) => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return values[((t ^ (t >>> 14)) >>> 0) % values.length];
  };
}
