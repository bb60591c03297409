/** Digits of the remaining time. */
export interface CountDown {
  /** Tens of hours. */
  h1: string;
  h2: string;
  m1: string;
  m2: string;
  s1: string;
  s2: string;
}

export interface DayCountDown extends CountDown {
  day: number;
  /** Digits of `day`. Below 100 days they are in `d2` and `d3`, otherwise they start at `d1`. */
  d1: string;
  d2: string;
  d3: string;
  d4: string;
  d5: string;
  d6: string;
}

const HOUR_SECONDS = 3600;
const DAY_SECONDS = 24 * HOUR_SECONDS;

/** Returns the digits of hours, minutes and seconds. Days count as hours, so from 100 hours on `h1` has several digits. */
export function splitHours(seconds: number): CountDown {
  const [h1, h2] = digits(seconds / HOUR_SECONDS);
  const [m1, m2] = digits((seconds % HOUR_SECONDS) / 60);
  const [s1, s2] = digits(seconds % 60);
  return { h1, h2, m1, m2, s1, s2 };
}

/** Returns the number of days, and the digits of days, hours, minutes and seconds. */
export function splitDays(seconds: number): DayCountDown {
  const day = Math.floor(seconds / DAY_SECONDS);
  const text = day < 100 ? ['', ...digits(day)] : [...String(day)];
  const [d1, d2, d3, d4 = '', d5 = '', d6 = ''] = text;
  return { day, d1, d2, d3, d4, d5, d6, ...splitHours(seconds % DAY_SECONDS) };
}

/** Splits the whole number before its last digit: 7 becomes "0" and "7". */
function digits(value: number): [string, string] {
  const text = String(Math.floor(value)).padStart(2, '0');
  return [text.slice(0, -1), text.slice(-1)];
}
