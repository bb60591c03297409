// Calculates the colour profiles of the pictures in the local shop, which its photo search compares. Run it after changing a picture:
// node --import tsx scripts/colour-profiles.ts
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { colourProfileOf } from '../local-shop/catalogue/image-analysis';
import goods from '../local-shop/data/goods.json' with { type: 'json' };
import { findChromium } from './chromium';

const PICTURES = 'local-shop/data/pictures';
const SIDE_PX = 192;

const browser = await chromium.launch({ executablePath: await findChromium() });
const page = await browser.newPage();

async function readPixels(file: string): Promise<number[]> {
  const dataUrl = `data:image/webp;base64,${readFileSync(`${PICTURES}/${file}`, 'base64')}`;
  return page.evaluate(
    async ([src, side]) => {
      const image = Object.assign(new Image(), { src });
      await image.decode();
      const context = Object.assign(document.createElement('canvas'), { width: side, height: side }).getContext('2d')!;
      context.drawImage(image, 0, 0, side, side);
      return [...context.getImageData(0, 0, side, side).data];
    },
    [dataUrl, SIDE_PX] as const,
  );
}

const colourProfiles: Record<string, string> = {};
for (const { file, kind } of goods) {
  if (kind === 'good' || kind === 'finished')
    colourProfiles[file] = colourProfileOf({
      width: SIDE_PX,
      height: SIDE_PX,
      data: Uint8Array.from(await readPixels(file)),
    });
}
await browser.close();
writeFileSync('local-shop/data/looks.json', `${JSON.stringify(colourProfiles, null, 2)}\n`);
