import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { FastifyInstance } from 'fastify';
import { translate } from '../translations';

const PICTURES = join(dirname(fileURLToPath(import.meta.url)), '../data/pictures');

interface Design {
  text: string;
  /** Product group whose picture is used. */
  goods: string;
}

const PAGE_BANNER = '750-gift-cards.jpg';

/** Designs by the file names that the app requests. */
const DESIGNS: Record<string, Design> = {
  [PAGE_BANNER]: { text: 'Give them beads', goods: 'gifts' },
  'merry-chrismas.png': { text: 'Merry Christmas', goods: 'gifts' },
  'halloween-carnival.png': { text: 'Halloween Carnival', goods: 'cord' },
  'happy-new-year.png': { text: 'Happy New Year', goods: 'crystal' },
  'happy-thanksgiving.png': { text: 'Happy Thanksgiving', goods: 'clay' },
  'happy-valentine_s-day.png': { text: "Happy Valentine's Day", goods: 'charms' },
  'happy-mother_s-day.png': { text: "Happy Mother's Day", goods: 'pearls' },
  'happy-easter.png': { text: 'Happy Easter', goods: 'glass' },
  'a-gift-for-you-one.png': { text: 'A Gift for You', goods: 'pearls' },
  'a-gift-for-you-two.png': { text: 'A Gift for You', goods: 'gemstones' },
  'a-gift-for-you-three.png': { text: 'A Gift for You', goods: 'findings' },
  'happy-birthday-one.png': { text: 'Happy Birthday', goods: 'eye' },
  'happy-birthday-two.png': { text: 'Happy Birthday', goods: 'seed' },
  'happy-birthday-three.png': { text: 'Happy Birthday', goods: 'tools' },
  'a-card-full-of-gratitude-one.png': { text: 'A Card Full of Gratitude', goods: 'gemstones' },
  'a-card-full-of-gratitude-three.png': { text: 'A Card Full of Gratitude', goods: 'crystal' },
  'a-card-full-of-gratitude-two.png': { text: 'A Card Full of Gratitude', goods: 'seed' },
};

/** Wraps a text at spaces, and in Japanese at "・". */
export function wrapText(text: string, maxLength: number): string[] {
  return text.split(/ |(?<=・)/).reduce<string[]>((lines, word) => {
    const longer = `${lines.at(-1)} ${word}`;
    return lines.length && longer.length <= maxLength ? [...lines.slice(0, -1), longer] : [...lines, word];
  }, []);
}

/** Serves the pictures of the gift cards and of the banner above them, with translated text. */
export async function giftPictures(server: FastifyInstance): Promise<void> {
  server.get<{ Params: { lang: string; file: string } }>('/:lang/:file', ({ params }, reply) => {
    const { lang, file } = params;
    const design = DESIGNS[file];
    if (!design) return reply.code(404).send();
    const [width, height, largest, maxLineLength] = file === PAGE_BANNER ? [780, 260, 44, 12] : [800, 500, 66, 11];
    const goods = readFileSync(join(PICTURES, `banner-${design.goods}.webp`), 'base64');
    // Japanese characters are twice as wide
    const lines = wrapText(translate(design.text, lang), lang === 'jp' ? maxLineLength / 2 : maxLineLength);
    const longest = Math.max(...lines.map(({ length }) => (lang === 'jp' ? 2 * length : length)));
    // the products start in the middle of the picture
    const size = Math.min(largest, 370 / longest);
    const firstBaseline = file === PAGE_BANNER ? height / 2 + size / 3 - ((lines.length - 1) * size) / 2 : 60 + size;
    return reply.type('image/svg+xml').header('cache-control', 'max-age=3600')
      .send(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">
      <image href="data:image/webp;base64,${goods}" width="${width}" height="${height}" preserveAspectRatio="xMaxYMid slice"/>
      <g font-family="system-ui, sans-serif" font-weight="700" font-size="${size}" fill="#1a1c22">
        ${lines.map((line, i) => `<text x="60" y="${firstBaseline + 1.15 * size * i}">${line}</text>`).join('')}
      </g>
    </svg>`);
  });
}
