const DAY = 86_400_000;

/** The date so many days from now, as the shop writes dates. */
export const dateIn = (days: number) => new Date(Date.now() + days * DAY).toISOString().slice(0, 10);
