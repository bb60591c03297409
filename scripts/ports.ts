/** Ports of `npm start`, so that several checkouts run side by side. */
export const appPort = Number(process.env['ZV_APP_PORT'] ?? 8100);
export const shopPort = Number(process.env['ZV_SHOP_PORT'] ?? 8101);
