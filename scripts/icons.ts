// Adds Ionicons to the app's sprite: npm run icons -- heart heart-outline
import { readFileSync, writeFileSync } from 'node:fs';

const SPRITE = 'src/assets/icons.svg';

function createSymbol(name: string): string {
  const svg = readFileSync(`node_modules/ionicons/dist/svg/${name}.svg`, 'utf8');
  const shapes = svg
    .replace(/^.*?<svg[^>]*>|<\/svg>\s*$/gs, '')
    // lets style sheets fill an outlined shape
    .replaceAll('fill="none"', 'style="fill:var(--hollow,none)"');
  return `<symbol id="${name}" viewBox="0 0 512 512">${shapes.trim()}</symbol>`;
}

const sprite = readFileSync(SPRITE, 'utf8');
const symbols = new Map(
  [...sprite.matchAll(/<symbol id="([^"]+)".*?<\/symbol>/gs)].map(([text, name]) => [name, text]),
);
for (const name of process.argv.slice(2)) symbols.set(name, createSymbol(name));
const sorted = [...symbols].sort(([a], [b]) => a.localeCompare(b)).map(([, text]) => text);
writeFileSync(SPRITE, `<svg xmlns="http://www.w3.org/2000/svg">\n${sorted.join('\n')}\n</svg>\n`);
