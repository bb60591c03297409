// Looks at the pictures of the local shop, so that it finds them by a photo. To run after a picture has changed:
// node --import tsx scripts/looks.ts
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { colourProfileOf } from '../local-shop/catalogue/image-analysis';
import goods from '../local-shop/data/goods.json' with { type: 'json' };
import { findChromium } from './chromium';

const PICTURES = 'local-shop/data/pictures';
const SIDE_PX = 192;

const browser = await chromium.launch({ executablePath: await findChromium() });
const page = await browser.newPage();

async function pixels(file: string): Promise<number[]> {
  const address = `data:image/webp;base64,${readFileSync(`${PICTURES}/${file}`, 'base64')}`;
  return page.evaluate(
    async ([src, side]) => {
      const image = Object.assign(new Image(), { src });
      await image.decode();
      const surface = Object.assign(document.createElement('canvas'), { width: side, height: side }).getContext('2d')!;
      surface.drawImage(image, 0, 0, side, side);
      return [...surface.getImageData(0, 0, side, side).data];
    },
    [address, SIDE_PX] as const,
  );
}

const looks: Record<string, string> = {};
for (const { file, kind } of goods) {
  if (kind === 'good' || kind === 'finished')
    looks[file] = colourProfileOf({ width: SIDE_PX, height: SIDE_PX, data: Uint8Array.from(await pixels(file)) });
}
await browser.close();
writeFileSync('local-shop/data/looks.json', `${JSON.stringify(looks, null, 2)}\n`);
