import { openShop } from '../local-shop/shop';
import { appPort, needPort, shopPort } from './ports';
import { start } from './run';
import { define, localSettings, shopSettings } from './settings';

await needPort(appPort, 'ZV_APP_PORT');
// A real shop's settings win; without them the local shop answers.
let settings = shopSettings();
if (!settings) {
  await needPort(shopPort, 'ZV_SHOP_PORT');
  const shop = await openShop({ port: shopPort, appOrigin: `http://localhost:${appPort}` });
  settings = await localSettings(`${shop.address}/`);
}

const app = start('ng', ['serve', `--port=${appPort}`, define(settings)]);
app.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => app.kill(signal));
