import type { Page } from '@playwright/test';

/** PayPal's button comes in a frame of its own, with the form for a card below it. */
export const paypalButtons = (page: Page) =>
  page.locator('app-paypal-buttons:not([inert], [inert] *):visible').frameLocator('iframe[title="PayPal button"]');

export const paypalButton = (page: Page) => paypalButtons(page).getByRole('button', { name: 'PayPal', exact: true });

/** What covers the page after a tap on it. */
export const paypalWindow = (page: Page) => page.frameLocator('iframe[title=PayPal]');
