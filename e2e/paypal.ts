import type { Page } from '@playwright/test';

/** The frame with PayPal's buttons and its form for card payments. */
export const paypalButtons = (page: Page) =>
  page.locator('app-paypal-buttons:not([inert], [inert] *):visible').frameLocator('iframe[title="PayPal button"]');

export const paypalButton = (page: Page) => paypalButtons(page).getByRole('button', { name: 'PayPal', exact: true });

/** The frame that covers the page after a tap on the PayPal button. */
export const paypalWindow = (page: Page) => page.frameLocator('iframe[title=PayPal]');
