// Draws the app's icons and first pictures from its sign: node --import tsx native/draw.ts
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { findChromium } from '../scripts/chromium';

const GREEN = '#339900';
const svg = readFileSync('src/assets/zorva.svg', 'utf8');
/** The beads lie in a circle of this radius around this place. */
const [x, y, radius] = [101, 108, 94];

interface Picture {
  file: string;
  size: number;
  /** Which part of the picture the circle of beads takes. */
  part: number;
  style: string;
}

const pictures: Picture[] = [
  { file: 'ios/icon.png', size: 1024, part: 0.9, style: `background: ${GREEN}` },
  // shown in the middle of any screen, its sides cut off
  { file: 'ios/splash.png', size: 2732, part: 0.3, style: `background: ${GREEN}` },
  // a phone cuts icons into a shape of its own, which leaves this much for certain
  { file: 'android/res/drawable-xxxhdpi/sign.png', size: 864, part: 0.61, style: '' },
  // only its outline counts
  { file: 'android/res/drawable-xxxhdpi/sign_white.png', size: 96, part: 1, style: 'filter: brightness(0) invert(1)' },
];

const browser = await chromium.launch({ executablePath: await findChromium() });
for (const { file, size, part, style } of pictures) {
  const page = await browser.newPage({ viewport: { width: size, height: size } });
  const side = (2 * radius) / part;
  const sign = svg.replace(
    /viewBox="[^"]*"/,
    `viewBox="${x - side / 2} ${y - side / 2} ${side} ${side}" style="${style}"`,
  );
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${sign}`);
  writeFileSync(`native/${file}`, await page.screenshot({ omitBackground: !style.startsWith('background') }));
  await page.close();
}
await browser.close();
