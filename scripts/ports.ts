import { connect } from 'node:net';

/** Ports of `npm start`. Environment variables change them, so that several checkouts can run at the same time. */
export const appPort = Number(process.env['ZV_APP_PORT'] ?? 8100);
export const shopPort = Number(process.env['ZV_SHOP_PORT'] ?? 8101);

/** Exits if the port is in use, with a message that names the environment variables for other ports. */
export async function requireFreePort(port: number): Promise<void> {
  const isTaken = await new Promise((resolve) => {
    const socket = connect(port, 'localhost')
      .on('connect', () => resolve(!!socket.destroy()))
      .on('error', () => resolve(false));
  });
  if (!isTaken) return;
  const otherPorts = `ZV_APP_PORT=${appPort + 100} ZV_SHOP_PORT=${shopPort + 100}`;
  console.error(`Port ${port} is in use. Choose others: ${otherPorts} npm start`);
  process.exit(1);
}
