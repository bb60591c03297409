// Draws the icons and splash screens of the app from its logo: node --import tsx native/draw.ts
import { readFileSync, writeFileSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { findChromium } from '../scripts/chromium';

const GREEN = '#339900';
const svg = readFileSync('src/assets/zorva.svg', 'utf8');
/** Centre and radius of the circle that contains the beads of the logo. */
const [x, y, radius] = [101, 108, 94];

interface Picture {
  file: string;
  size: number;
  /** Diameter of the circle of beads, as a fraction of the picture's width. */
  circleFraction: number;
  style: string;
}

const pictures: Picture[] = [
  { file: 'ios/icon.png', size: 1024, circleFraction: 0.9, style: `background: ${GREEN}` },
  // shown in the centre of the screen, whose shape cuts off the sides
  { file: 'ios/splash.png', size: 2732, circleFraction: 0.3, style: `background: ${GREEN}` },
  // phones cut icons into different shapes; this part is always visible
  { file: 'android/res/drawable-xxxhdpi/logo.png', size: 864, circleFraction: 0.61, style: '' },
  // only the silhouette is used
  {
    file: 'android/res/drawable-xxxhdpi/logo_white.png',
    size: 96,
    circleFraction: 1,
    style: 'filter: brightness(0) invert(1)',
  },
];

const browser = await chromium.launch({ executablePath: await findChromium() });
for (const { file, size, circleFraction, style } of pictures) {
  const page = await browser.newPage({ viewport: { width: size, height: size } });
  const side = (2 * radius) / circleFraction;
  const logo = svg.replace(
    /viewBox="[^"]*"/,
    `viewBox="${x - side / 2} ${y - side / 2} ${side} ${side}" style="${style}"`,
  );
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${logo}`);
  writeFileSync(`native/${file}`, await page.screenshot({ omitBackground: !style.startsWith('background') }));
  await page.close();
}
await browser.close();
