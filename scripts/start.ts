import { mkdirSync, writeFileSync } from 'node:fs';
import { openShop } from '../local-shop/shop';
import { appPort, requireFreePort, shopPort } from './ports';
import { startPackageBin } from './run';
import { defineOption, localSettings, readShopSettings } from './settings';

/** Under this path of its own the development server passes requests on to a real shop. */
const SHOP = '/server/';
const PROXY = '.local/proxy.json';

/** A server made for phones lets in no pages of other hosts: it takes the requests for those of a page of its own. */
function passOnTo(serverUrl: string): string {
  const rule = {
    target: serverUrl,
    pathRewrite: { [`^${SHOP}`]: '/' },
    changeOrigin: true,
    headers: { origin: new URL(serverUrl).origin },
    cookieDomainRewrite: '',
    cookiePathRewrite: '/',
  };
  mkdirSync('.local', { recursive: true });
  writeFileSync(PROXY, JSON.stringify({ [SHOP]: rule }));
  return `--proxy-config=${PROXY}`;
}

await requireFreePort(appPort, 'ZV_APP_PORT');
const options = [`--port=${appPort}`];
// A real shop's settings win; without them the local shop answers.
let settings = readShopSettings();
if (settings) {
  options.push(passOnTo(settings.serverUrl));
  settings.serverUrl = SHOP;
} else {
  await requireFreePort(shopPort, 'ZV_SHOP_PORT');
  const seed = process.env['ZV_SEED'];
  const shop = await openShop({ port: shopPort, appOrigin: `http://localhost:${appPort}`, seed });
  settings = await localSettings(`${shop.url}/`);
}

const app = startPackageBin('ng', ['serve', ...options, defineOption(settings)]);
app.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => app.kill(signal));
