import { appPort, shopPort } from '../scripts/ports';
import { openShop } from './shop';

await openShop({ port: shopPort, appOrigin: `http://localhost:${appPort}` });
