const DAY_MS = 86_400_000;

const pacificTime = new Intl.DateTimeFormat('sv', {
  timeZone: 'America/Los_Angeles',
  dateStyle: 'short',
  timeStyle: 'medium',
});

/** Formats a time for the app, in Pacific time: "2026-12-24 18:05:00". */
export const formatTime = (at: Date | number) => pacificTime.format(at);

/** Formats the date of a time, in Pacific time: "2026-12-24". */
export const formatDay = (at: Date | number) => formatTime(at).slice(0, 10);

/** Returns the date this many days from today, as "2026-12-24". */
export const dateIn = (days: number) =>
  new Date(Date.parse(formatDay(Date.now())) + days * DAY_MS).toISOString().slice(0, 10);

/** Returns the number of a day. The app only sends it back. */
export const dayAgo = (days: number) => Date.parse(dateIn(-days)) / DAY_MS;
