import { connect } from 'node:net';

/** Ports of `npm start`, so that several checkouts run side by side. */
export const appPort = Number(process.env['ZV_APP_PORT'] ?? 8100);
export const shopPort = Number(process.env['ZV_SHOP_PORT'] ?? 8101);

/** Ends the program when somebody listens at the port already, and says which setting names another. */
export async function requireFreePort(port: number, setting: string): Promise<void> {
  const isTaken = await new Promise((resolve) => {
    const caller = connect(port, 'localhost')
      .on('connect', () => resolve(!!caller.destroy()))
      .on('error', () => resolve(false));
  });
  if (!isTaken) return;
  console.error(`Port ${port} is taken. ${setting} names another: ${setting}=${port + 100} npm start`);
  process.exit(1);
}
