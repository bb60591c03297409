import { mkdirSync, writeFileSync } from 'node:fs';
import { openShop } from '../local-shop/shop';
import { appPort, requireFreePort, shopPort } from './ports';
import { startPackageBin } from './run';
import { defineOption, localSettings, readShopSettings } from './settings';

/** The development server forwards requests under this path to the server of a real shop. */
const PROXY_PATH = '/server/';
const PROXY_CONFIG = '.local/proxy.json';

/**
 * Writes the proxy configuration and returns the option that uses it. The proxy replaces the origin of the requests, because the
 * server accepts no web pages from other origins.
 */
function createProxyConfig(serverUrl: string): string {
  const rule = {
    target: serverUrl,
    pathRewrite: { [`^${PROXY_PATH}`]: '/' },
    changeOrigin: true,
    headers: { origin: new URL(serverUrl).origin },
    cookieDomainRewrite: '',
    cookiePathRewrite: '/',
  };
  mkdirSync('.local', { recursive: true });
  writeFileSync(PROXY_CONFIG, JSON.stringify({ [PROXY_PATH]: rule }));
  return `--proxy-config=${PROXY_CONFIG}`;
}

await requireFreePort(appPort);
const options = [`--port=${appPort}`];
// with the settings of a real shop, the app uses its server, otherwise the local shop
let settings = readShopSettings();
if (settings) {
  options.push(createProxyConfig(settings.serverUrl));
  settings.serverUrl = PROXY_PATH;
} else {
  await requireFreePort(shopPort);
  const seed = process.env['ZV_SEED'];
  const shop = await openShop({ port: shopPort, appOrigin: `http://localhost:${appPort}`, seed });
  settings = await localSettings(`${shop.url}/`);
}

const app = startPackageBin('ng', ['serve', ...options, defineOption(settings)]);
app.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => app.kill(signal));
