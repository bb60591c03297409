import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { FastifyInstance } from 'fastify';
import { wrapText } from '../rewards/gift-pictures';
import { translate } from '../translations';
import { BANNER_TEXTS } from './banners';
import { pictureUrl } from './base-products';
import { categories } from './categories';
import { products } from './products';

const PICTURES = join(dirname(fileURLToPath(import.meta.url)), '../data/pictures');

/** Returns the URL of a picture with text. The files contain English text; the shop draws the other languages. */
export const adUrl = (file: string, lang: string) =>
  lang === 'en' ? pictureUrl(file) : `{shop}/ads/${lang}/${file.replace('.webp', '.svg')}`;

/** Banners without a product group of their own, and the group whose picture they use. */
const GENERAL_BANNERS: Record<string, { words: string[]; goods: string }> = {
  bargains: { words: ['Special Bargains For You'], goods: 'charms' },
  coupons: { words: ['Coupons for you', 'Tap one to get it'], goods: 'gifts' },
  europe: { words: ['Stock up for the EU'], goods: 'seed' },
};

const pictureDataUrl = (file: string) => `data:image/webp;base64,${readFileSync(join(PICTURES, file), 'base64')}`;
const escaped = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

function drawBanner(subject: string, lang: string): string | undefined {
  const { words, goods } = GENERAL_BANNERS[subject] ?? { words: BANNER_TEXTS[subject], goods: subject };
  if (!words) return undefined;
  const [title, text = ''] = words.map((each) => translate(each, lang));
  // Japanese characters are twice as wide
  const lines = wrapText(title, lang === 'jp' ? 8 : 14);
  const rows = lines.map((line, i) => `<text x="66" y="${130 + 62 * i}">${escaped(line)}</text>`);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 900 420" width="900" height="420">
    <image href="${pictureDataUrl(`banner-${goods}.webp`)}" width="900" height="420" preserveAspectRatio="xMaxYMid slice"/>
    <g font-family="system-ui, sans-serif" fill="#1a1c22">
      <g font-weight="700" font-size="50">${rows.join('')}</g>
      <text x="66" y="${124 + 62 * lines.length}" font-size="29" fill="#5c5f69">${escaped(text)}</text>
    </g>
  </svg>`;
}

function drawDepartment(id: number, lang: string): string | undefined {
  const found = categories.find((category) => category.id === id);
  const first = products.find((product) => product.categories[0].id === id);
  if (!found || !first) return undefined;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400" width="400" height="400">
    <image href="${pictureDataUrl(first.pictures[0])}" width="400" height="400"/>
    <path d="M0 334h400v66H0z" fill="#267300"/>
    <text x="200" y="376" text-anchor="middle" font-family="system-ui, sans-serif" font-weight="600" font-size="26" fill="#fff">
      ${escaped(translate(found.name, lang))}
    </text>
  </svg>`;
}

/** Serves the pictures with translated text. */
export async function adPictures(server: FastifyInstance): Promise<void> {
  server.get<{ Params: { lang: string; file: string } }>('/:lang/:file', ({ params }, reply) => {
    const [, kind, subject] = /^(ad|department)-(\w+)\.svg$/.exec(params.file) ?? [];
    const drawn = kind === 'ad' ? drawBanner(subject, params.lang) : drawDepartment(Number(subject), params.lang);
    if (!drawn) return reply.code(404).send();
    return reply.type('image/svg+xml').header('cache-control', 'max-age=3600').send(drawn);
  });
}
