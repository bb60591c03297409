import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { escapeHtml } from '../src/app/core/html';
import { banners, category, pictureUrl } from './catalogue';
import { couponText } from './coupons';
import currencies from './data/currencies.json' with { type: 'json' };

const PICTURES = join(dirname(fileURLToPath(import.meta.url)), 'data/pictures');
const FONT = `font-family="system-ui, -apple-system, Roboto, 'Segoe UI', sans-serif"`;

/** A picture of the shop itself, carried inside the drawing: a drawing may not load another file. */
const inside = (file: string) => `data:image/webp;base64,${readFileSync(join(PICTURES, file)).toString('base64')}`;

const fileOf = (url: string) => url.slice(pictureUrl('').length);

const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" ${FONT}>${content}</svg>`;

/** Words on lines of some length. */
function wrap(text: string, length: number): string[] {
  const lines = [''];
  for (const word of text.split(' ')) {
    if (lines.at(-1) && `${lines.at(-1)} ${word}`.length > length) lines.push(word);
    else lines.push(`${lines.pop()} ${word}`.trim());
  }
  return lines;
}

/** Banners that lead to no category; they borrow a picture. */
const FURTHER: Record<string, { picture: string; title: string; text: string }> = {
  bargains: { picture: 'findings', title: 'Bargains just for you', text: 'Up to 70% off' },
  coupons: { picture: 'gifts', title: 'Coupons for you', text: 'Tap one to get it' },
  europe: { picture: 'eye', title: 'Stock up for the EU', text: 'Before July 1, 2026' },
};

function banner(name: string): string | undefined {
  const further = FURTHER[name];
  const found = banners.find(({ image }) => fileOf(image) === `banner-${further?.picture ?? name}.webp`);
  if (!found) return undefined;
  const { title, text } = further ?? found;
  const lines = wrap(title, 15);
  const heading = lines.map((line, i) => `<tspan x="84" y="${172 + i * 92}">${escapeHtml(line)}</tspan>`).join('');
  return svg(
    1200,
    560,
    `<image href="${inside(fileOf(found.image))}" width="1200" height="560"/>
    <text fill="#1d1f24" font-size="76" font-weight="700">${heading}</text>
    <text x="84" y="${172 + lines.length * 92 - 8}" fill="#50545d" font-size="44">${escapeHtml(text)}</text>`,
  );
}

function department(id: string): string | undefined {
  const found = category(Number(id));
  if (!found) return undefined;
  const picture = found.children[0]?.picture ?? found.picture;
  return svg(
    600,
    600,
    `<image href="${inside(picture)}" width="600" height="600"/>
    <rect y="500" width="600" height="100" fill="#2a7d00"/>
    <text x="300" y="564" text-anchor="middle" fill="#fff" font-size="40" font-weight="600">${escapeHtml(found.name)}</text>`,
  );
}

function coupon(code: string, claimed: boolean): string | undefined {
  const { payVar, couponValue, minUseAmount } = couponText(code, currencies[0]);
  const value = payVar ? `${payVar}% OFF` : `${couponValue} OFF`;
  const ground = claimed ? '#656a73' : '#c54800';
  return svg(
    640,
    180,
    `<rect width="640" height="180" rx="24" fill="${ground}"/>
    <circle cy="90" r="18" fill="#fff6f0"/><circle cx="640" cy="90" r="18" fill="#fff6f0"/>
    <text x="56" y="88" fill="#fff" font-size="56" font-weight="700">${value}</text>
    <text x="56" y="136" fill="#fff" font-size="28">on ${minUseAmount} or more</text>
    <text x="590" y="106" text-anchor="end" fill="#fff" font-size="32" font-weight="600">${claimed ? 'Got it' : 'Get'}</text>`,
  );
}

const KINDS = new Map<string, (subject: string) => string | undefined>([
  ['banner', banner],
  ['department', department],
  ['coupon', (code) => coupon(code, false)],
  ['claimed', (code) => coupon(code, true)],
]);

/** Pictures with words in them, as the people who make a shop's banners deliver them: "banner-glass.svg". */
export function drawing(file: string): string | undefined {
  const [, kind, subject] = /^(\w+)-(\w+)\.svg$/.exec(file) ?? [];
  return KINDS.get(kind)?.(subject);
}

export const drawingUrl = (kind: string, subject: string | number) => `{shop}/drawings/${kind}-${subject}.svg`;
